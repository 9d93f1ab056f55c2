#pragma once

#include <vector>

#include "engine/objects/SceneObject.h"

// Exchanges the controls of the left and the right hand, once, for players who have chosen so in the settings.
class SwapableControls : public Component {
public:
    virtual void Swap() = 0;

    void BeforeFirstFrame() override;
};

// Each object goes to its mirror image.
class SwapControls : public SwapableControls {
public:
    std::vector<Ref<SceneObject>> objectsToSwap;
    Ref<SceneObject> anchorMiddleCenter;

    void Swap() override;
};

// Each object is flipped where it stands, with all below it.
class MirrorControls : public SwapableControls {
public:
    std::vector<Ref<SceneObject>> objectsForMirror;

    void Swap() override;
};

// The scene has both layouts and begins with the first.
class SwapControlsWithObjectGroups : public SwapableControls {
public:
    std::vector<Ref<SceneObject>> baseSettingsObjectsGroup, swappedSettingsObjectsGroup;

    void Swap() override;

private:
    bool swapped = false;
};
