#pragma once

#include "game/hud/cameras/FlightCameraController.h"

class HelicopterController;

// Follows the anchor behind the player's helicopter, and keeps the horizon level however the helicopter leans. During a crash the camera
// almost stops and watches. A hit shakes the anchor on a spring.
class HelicopterCameraController : public FlightCameraController {
public:
    float lookRatio = 0.65f;        // weight of the look point, compared with looking level ahead
    float camSpeed = 20;            // metres a second for each metre that the camera is behind the anchor
    float crashingCamSpeed = 0.1f;  // replaces camSpeed during a crash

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
    Vec3 camPos;            // where the camera would be without obstacles
    Vec3 defaultForCamPos;  // the anchor's position at rest, relative to the helicopter
};
