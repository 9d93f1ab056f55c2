#pragma once

#include <vector>

#include "game/hud/controls/SwapableControls.h"

// The scene has both layouts and begins with the first.
class SwapControlsWithObjectGroups : public SwapableControls {
public:
    std::vector<Ref<SceneObject>> baseSettingsObjectsGroup, swappedSettingsObjectsGroup;

    void Swap() override;

private:
    bool swapped = false;
};
