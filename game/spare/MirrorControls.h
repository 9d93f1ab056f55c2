#pragma once

#include <vector>

#include "game/hud/controls/SwapableControls.h"

// Spare: for players who swapped the controls for the left and the right hand. Mirrors each object in place, with everything below it.
class MirrorControls : public SwapableControls {
public:
    std::vector<Ref<SceneObject>> objectsForMirror;

    void Swap() override;
};
