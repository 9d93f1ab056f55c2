#pragma once

#include <vector>

#include "game/hud/controls/SwapableControls.h"

// Each object is flipped where it stands, with all below it.
class MirrorControls : public SwapableControls {
public:
    std::vector<Ref<SceneObject>> objectsForMirror;

    void Swap() override;
};
