#pragma once

#include <vector>

#include "game/hud/controls/SwapableControls.h"

// For players who have the controls of both hands exchanged: each object is flipped where it stands, with all below it.
class MirrorControls : public SwapableControls {
public:
    std::vector<Ref<SceneObject>> objectsForMirror;

    void Swap() override;
};
