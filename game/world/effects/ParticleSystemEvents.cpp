#include "game/world/effects/ParticleSystemEvents.h"

#include "engine/data/SceneClass.h"
#include "engine/objects/SceneObject.h"

SCENE_CLASS(ParticleSystemEvents, Component)

Event<Ref<ParticleSystem>> ParticleSystemEvents::Started;

void ParticleSystemEvents::BeforeFirstFrame() {
    Started(object.Get<ParticleSystem>());
}
