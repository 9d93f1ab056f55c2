#include "game/hud/markers/KeptClear.h"

#include "engine/data/SceneClass.h"
#include "engine/sprites/FlatRenderer.h"

SCENE_CLASS(KeptClear, Component)

Box KeptClear::PictureOver(const Box& area) {
    for (const KeptClear* kept : all)
        if (const Box picture = kept->picture ? kept->picture->Bounds() : Box(); picture.Overlaps(area)) return picture;
    return {};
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
