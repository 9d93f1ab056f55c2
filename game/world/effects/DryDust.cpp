#include "game/world/effects/DryDust.h"

#include "engine/data/SceneClass.h"
#include "game/world/map/MapParticles.h"

SCENE_CLASS(DryDust, Component)

void DryDust::WhenWoken() {
    dust = object.Get<ParticleSystem>();
    most = dust->limit;
}

void DryDust::EachFrame() {
    const auto map = MapParticles::Instance;
    dust->limit = map && map->IsInWater(object.Position()) ? 0 : most;
}
