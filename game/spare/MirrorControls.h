#pragma once

#include <vector>

#include "game/hud/controls/SwapableControls.h"

// For players who swapped the controls for the left and the right hand: mirrors each object in place, with everything below it.
class MirrorControls : public SwapableControls {
public:
    std::vector<Ref<SceneObject>> objectsForMirror;

    void Swap() override;
};
