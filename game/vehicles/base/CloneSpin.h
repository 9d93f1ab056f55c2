#pragma once

#include "engine/math/Quat.h"

// How fast another player's vehicle turns. Its owner doesn't send this, so it is worked out from how the rotation changes.
class CloneSpin {
public:
    void Begin(Quat rotation) { lastRotation = rotation; }
    void Store(Quat rotation);     // once a frame
    Vec3 AngularVelocity() const;  // radians a second, about the world's axes

private:
    Quat lastRotation;
    Vec3 deltaRotationAxis;
    float deltaRotationMagnitude = 0, deltaRotationTime = 0;  // degrees, seconds
};
