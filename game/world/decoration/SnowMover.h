#pragma once

#include "engine/objects/SceneObject.h"

// Keeps a snowfall above the camera or another object, and ahead of that object while it faces the wind.
class SnowMover : public Component {
public:
    Ref<SceneObject> targetTransform;        // what it follows; if not set, the main camera
    Ref<SceneObject> effectDirectTransform;  // marks the direction that the wind comes from, as seen from the snowfall
    float yDistance = 5, maxShiftDistance = 10;
    Vec2 angleFrame;  // degrees off the wind: up to x the snowfall is shifted fully, from y on not at all

    void BeforeFirstFrame() override;
    void EachFrame() override;

private:
    Vec3 effectDirect;
};
