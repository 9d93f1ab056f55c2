#include "game/spare/ParticleBreaker.h"

#include "engine/data/SceneClass.h"
#include "engine/drawing/scene/ParticleSystem.h"
#include "engine/objects/SceneObject.h"
#include "game/foundation/tools/DT.h"
#include "game/foundation/tools/MiscTools.h"

SCENE_CLASS(ParticleBreaker, Component, workTime, silenceTime, randomizeRatio)

void ParticleBreaker::WhenWoken() {
    if (const auto system = object.Get<ParticleSystem>())
        Run(Break(system));
    else
        DT::Log(Ref(&object), "No 'ParticleSystem' component for ParticleBreaker");
}

Routine ParticleBreaker::Break(Ref<ParticleSystem> system) {
    for (;;) {
        co_await Seconds(workTime * MiscTools::RandomBetween(randomizeRatio, 1.f));
        system->Stop();
        co_await Seconds(silenceTime * MiscTools::RandomBetween(randomizeRatio, 1.f));
        system->Play();
    }
}
