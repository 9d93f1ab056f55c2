#pragma once

#include <vector>

#include "game/hud/controls/SwapableControls.h"

// Spare: for a battle screen that contains both layouts of its controls, and begins with the first.
class SwapControlsWithObjectGroups : public SwapableControls {
public:
    std::vector<Ref<SceneObject>> baseSettingsObjectsGroup, swappedSettingsObjectsGroup;

    void Swap() override;

private:
    bool swapped = false;
};
