#include "game/world/effects/DryDust.h"

#include <algorithm>

#include "engine/data/SceneClass.h"
#include "game/world/map/MapParticles.h"

SCENE_CLASS(DryDust, Component)

void DryDust::WhenWoken() {
    dust = object.Get<ParticleSystem>();
    most = dust->limit;

    const auto map = MapParticles::Instance;
    const auto ground = map && map->groundDust ? map->groundDust->Get<ParticleSystem>() : Ref<ParticleSystem>();
    if (!ground || ground->colours.empty()) return;
    for (size_t i = 0; i < dust->colours.size(); i++)
        dust->colours[i] = ground->colours[std::min(i, ground->colours.size() - 1)].WithAlpha(dust->colours[i].a);
}

void DryDust::EachFrame() {
    const auto map = MapParticles::Instance;
    dust->limit = map && map->IsInWater(object.Position()) ? 0 : most;
}
