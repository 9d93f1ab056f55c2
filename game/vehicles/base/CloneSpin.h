#pragma once

#include "engine/math/Quat.h"

// How fast another player's vehicle turns. Its owner doesn't tell, so it is seen from its rotation in one step and the next.
class CloneSpin {
public:
    void Begin(Quat rotation) { lastRotation = rotation; }
    void Store(Quat rotation);     // once in each step, or in each frame
    Vec3 AngularVelocity() const;  // about the world's axes, radians a second

private:
    Quat lastRotation;
    Vec3 deltaRotationAxis;
    float deltaRotationMagnitude = 0, deltaRotationTime = 0;  // degrees, seconds
};
