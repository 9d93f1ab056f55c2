#pragma once

#include "game/hud/cameras/FlightCameraController.h"

class HelicopterController;

// Chases the anchor behind the own helicopter and keeps the horizon level, however that leans. When it crashes, the camera stops
// swinging after it and watches. A hit shakes the anchor on a spring.
class HelicopterCameraController : public FlightCameraController {
public:
    float lookRatio = 0.65f;        // it looks ahead, level, and by this weight towards the look point
    float camSpeed = 20;            // shares of the way to the anchor, a second
    float crashingCamSpeed = 0.1f;  // in its place

    void CamRegularMotion() override;
    void ShowKillerMotion() override { CamRegularMotion(); }

protected:
    void Init() override;
    void SwitchToMyVehicle() override;
    void SwitchOffShaking() override;
    Routine DamageShaking(Vec3 direction) override;

private:
    void NormalMove();
    void Rotate();

    Ref<HelicopterController> myHelicopter;
    Vec3 camPos;            // where it would be without obstacles
    Vec3 defaultForCamPos;  // of the anchor at rest, on the helicopter
};
