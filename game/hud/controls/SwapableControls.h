#pragma once

#include <vector>

#include "engine/objects/SceneObject.h"

// Swaps the controls for the left and the right hand, once, for players who chose this in the settings.
class SwapableControls : public Component {
public:
    virtual void Swap() = 0;

    void BeforeFirstFrame() override;
};

// Moves each object to its mirrored place on the other side of the screen.
class SwapControls : public SwapableControls {
public:
    std::vector<Ref<SceneObject>> objectsToSwap;
    Ref<SceneObject> anchorMiddleCenter;

    void Swap() override;

private:
    void Mirror();

    std::vector<Vec3> ownPlaces;  // of objectsToSwap, before the swap
};
