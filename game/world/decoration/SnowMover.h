#pragma once

#include "engine/objects/SceneObject.h"

// Keeps a snowfall above what it follows, and ahead of that while it faces the wind.
class SnowMover : public Component {
public:
    Ref<SceneObject> targetTransform;        // none: the main camera, which a place doesn't know
    Ref<SceneObject> effectDirectTransform;  // lies from here in the wind's direction
    float yDistance = 5, maxShiftDistance = 10;
    Vec2 angleFrame;  // degrees off the wind: up to x it is shifted fully, from y on not at all

    void BeforeFirstFrame() override;
    void EachFrame() override;

private:
    Vec3 effectDirect;
};
