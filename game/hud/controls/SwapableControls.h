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

private:
    void Mirror();

    std::vector<Vec3> ownPlaces;  // of objectsToSwap, before they were exchanged
};
