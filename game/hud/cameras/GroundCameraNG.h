#pragma once

#include "game/hud/cameras/GroundCamera.h"

// The ground camera for vehicles on springs: it trails softly, and its gaze follows bumps only slowly.
class GroundCameraNG : public GroundCamera {
public:
    float verticalSpeed = 0.7f;                                       // share of the way up or down, each frame
    float lookAtVerticalSpeedMin = 0.3f, lookAtVerticalSpeedMax = 5;  // of the point that it looks at, metres a second
    float lookPointYMaxDelta = 3;                                     // metres that it lags at most; there it moves fastest

protected:
    void BeginView() override;
    Vec3 FollowPlace() override;
    Vec3 FollowLookPoint() override;

private:
    Vec3 camPos, camSmoothVelocity;
    float currentLookPointY = 0;
};
