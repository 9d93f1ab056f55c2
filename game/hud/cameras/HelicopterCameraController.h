#pragma once

#include <string>
#include <vector>

#include "engine/physics/Physics.h"
#include "game/hud/cameras/FlightCameraController.h"

class HelicopterController;

// Chases the anchor behind the own helicopter and keeps the horizon level, however that leans. When it crashes, the camera stops
// swinging after it and watches. A hit shakes the anchor on a spring.
class HelicopterCameraController : public FlightCameraController {
public:
    float lookRatio = 0.65f;           // the weight of the way to the look point, beside the level heading
    std::vector<std::string> hitMask;  // layers that block the view
    float sphereCastRadius = 0.2f;
    float correctCamDistance = 1;   // metres that it keeps from what blocks the view
    float camTowardsSpeed = 20;     // metres a second to there
    float camSpeed = 20;            // shares of the way to the anchor, a second
    float crashingCamSpeed = 0.1f;  // in place of both

    void CamRegularMotion() override;
    void ShowKillerMotion() override { CamRegularMotion(); }

protected:
    void Init() override;
    void SwitchToMyVehicle() override;
    void SwitchOffShaking() override;
    Routine DamageShaking(Vec3 direction) override;

private:
    void MoveAroundBarriers(const Physics::Hit& hitInfo);
    void NormalMove();
    void Rotate();
    void RiseOverRotor();
    void LookDownAtVehicle();

    Ref<HelicopterController> myHelicopter;
    uint32_t hitMaskInt = 0;
    float rise = 0;         // metres over where it would be without a rock behind
    Vec3 defaultForCamPos;  // of the anchor at rest, on the helicopter
};
