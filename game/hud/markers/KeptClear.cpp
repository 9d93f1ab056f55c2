#include "game/hud/markers/KeptClear.h"

#include "engine/data/SceneClass.h"
#include "engine/sprites/FlatRenderer.h"

SCENE_CLASS(KeptClear, Component)

std::vector<Box> KeptClear::Areas() {
    std::vector<Box> areas;
    for (const KeptClear* sign : all)
        if (sign->picture) areas.push_back(sign->picture->Bounds());
    return areas;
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
