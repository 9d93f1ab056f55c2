#pragma once

#include <string>
#include <vector>

#include "game/hud/cameras/BattleCamera.h"
#include "game/hud/cameras/CameraBoom.h"

class CarController;

// Chases the own car from behind its turret, a little late, so that a slide is seen; it comes closer when something stands between.
class CarCamera : public BattleCamera {
public:
    static inline Ref<CarCamera> Instance;

    std::vector<std::string> hitMask;  // the layers that block the view
    float speed = 3;                   // share of the way to its place that it makes in a second
    float moveTowardsSpeed = 18;       // to the front of an obstacle, metres a second
    float sphereCastRadius = 0.3f;     // an obstacle so near to the line of sight is in the way
    float correctCamDistance = 1;      // from the camera to an obstacle, metres

    void WhenWoken() override;
    void EachFrameLate() override;
    void WhenEntered(Ref<Collider> visitor) override { ShowCarIfItIs(visitor, false); }
    void WhenLeft(Ref<Collider> visitor) override { ShowCarIfItIs(visitor, true); }

    void OnZoomBtn() override;
    void CamRegularMotion() override;
    void ShowKillerMotion() override {}  // it stays where the car was destroyed
    void ZoomMotion() override { CamRegularMotion(); }
    void ReturnToStart() override;
    void SetFOV();  // a frame's way to the wanted field of view

protected:
    void SwitchToMyVehicle() override;

private:
    void SetUp();
    void ReadAnchors();
    void CamLookAtTarget();
    void ShowCarIfItIs(const Ref<Collider>& part, bool shown);

    uint32_t hitMaskInt = 0;
    Vec3 camDeltaPos, lookDeltaPos;  // in the car's frame
    Vec3 camPos, lookPos;            // where it would be without obstacles, and what it looks at
    CameraBoom boom;
    Vec3 startPosition;
    Quat startRotation;
    Ref<CarController> myCar;
    Ref<SceneObject> mainCarTransform;
};
