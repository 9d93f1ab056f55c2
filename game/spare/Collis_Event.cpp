#include "game/spare/Collis_Event.h"

#include "engine/data/SceneClass.h"
#include "game/foundation/tools/DT.h"

SCENE_CLASS(Collis_Event, Component, obj)

void Collis_Event::WhenParticlesHit(Ref<ParticleSystem> ps) {
    for (const auto& event : ps->CollisionEvents(obj ? obj : Ref<SceneObject>(&object)))
        DT::Log("({0}, {1}, {2})", event.intersection.x, event.intersection.y, event.intersection.z);
}
