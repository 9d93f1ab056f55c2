#pragma once

#include "engine/objects/SceneObject.h"

// Keeps a snowfall above the camera or another object, and ahead of that while it faces the wind.
class SnowMover : public Component {
public:
    Ref<SceneObject> targetTransform;        // what it follows; none: the main camera
    Ref<SceneObject> effectDirectTransform;  // marks, as seen from here, where the wind comes from
    float yDistance = 5, maxShiftDistance = 10;
    Vec2 angleFrame;  // degrees off the wind: up to x it is shifted fully, from y on not at all

    void BeforeFirstFrame() override;
    void EachFrame() override;

private:
    Vec3 effectDirect;
};
