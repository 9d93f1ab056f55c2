#pragma once

#include "game/hud/cameras/GroundCamera.h"

// The ground camera for vehicles on springs: it trails softly, and its gaze follows bumps only slowly.
class GroundCameraNG : public GroundCamera {
public:
    float verticalSpeed = 0.7f;                                       // share of the way up or down, each frame
    float lookAtVerticalSpeedMin = 0.3f, lookAtVerticalSpeedMax = 5;  // of the point that it looks at, units a second
    float lookPointYMaxDelta = 3;                                     // so far behind, that point moves fastest

    void SetLookPoint(const Ref<SceneObject>& point) override;

protected:
    void NormalMove(Vec3 place) override;
    Vec3 LookPoint() override;

private:
    Vec3 camSmoothVelocity;
    float currentLookPointY = 0;
};
