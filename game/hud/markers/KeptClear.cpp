#include "game/hud/markers/KeptClear.h"

#include <algorithm>

#include "engine/data/SceneClass.h"
#include "engine/sprites/FlatRenderer.h"

SCENE_CLASS(KeptClear, Component)

bool KeptClear::Covers(const Box& area) {
    return std::ranges::any_of(all, [&](const KeptClear* kept) { return kept->picture && kept->picture->Bounds().Overlaps(area); });
}

void KeptClear::WhenWoken() {
    picture = object.Get<FlatRenderer>();
}

void KeptClear::WhenEnabled() {
    all.push_back(this);
}

void KeptClear::WhenDisabled() {
    std::erase(all, this);
}
