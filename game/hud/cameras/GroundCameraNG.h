#pragma once

#include "game/hud/cameras/GroundCamera.h"

// The ground camera for vehicles with springs: it trails softly, and follows bumps only slowly.
class GroundCameraNG : public GroundCamera {
public:
    float verticalSpeed = 0.7f;                                       // fraction of the height difference that the camera covers each frame
    float lookAtVerticalSpeedMin = 0.3f, lookAtVerticalSpeedMax = 5;  // metres a second, of the point that it looks at
    float lookPointYMaxDelta = 3;  // metres that the look point lags behind at most; the more it lags, the faster it moves

protected:
    void BeginView() override;
    Vec3 FollowPlace() override;
    Vec3 FollowLookPoint() override;

private:
    Vec3 camPos, camSmoothVelocity;
    float currentLookPointY = 0;
};
