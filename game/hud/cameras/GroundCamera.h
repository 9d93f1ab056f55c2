#pragma once

#include "game/hud/cameras/BattleCamera.h"
#include "game/hud/cameras/CameraBoom.h"

// Follows a tank or car from behind its turret, comes closer when something stands between, and looks along the gun in zoom.
class GroundCamera : public BattleCamera {
public:
    static inline Ref<GroundCamera> GroundCamInstance;

    float camZoomAimingSpeed = 0.1f;    // with which the zoomed view rises and sinks with the gun, a second
    float zoomAutoAimMinSqrDist = 125;  // nearer targets, by the squared distance, aren't followed in zoom
    float camTowardsSpeed = 18;         // to the front of an obstacle and back, units a second
    float sphereCastRadius = 0.3f;      // an obstacle so near to the line of sight is in the way
    float correctCamDistance = 1;       // from the camera to an obstacle, metres

    void SetCamDeltaPosition(Vec3 worldPosition);  // its place behind the turret, until the next motion

    void WhenWoken() override;
    void EachFrameLate() override;

    void OnZoomBtn() override;
    void CamRegularMotion() override;
    void ShowKillerMotion() override { CamRegularMotion(); }
    void ZoomMotion() override;

protected:
    void SwitchToMyVehicle() override;
    void SwitchToKiller() override;

    virtual void NormalMove(Vec3 place) { camPos = place; }  // to its usual place
    virtual Vec3 LookPoint() { return lookPointTransform->Position(); }

    Vec3 camPos;  // where it would be without obstacles

private:
    Vec3 CamDeltaPos();
    void MoveAroundObstacles();
    void BeginView();

    Vec3 camDeltaPos;                  // from the turret: right, up, ahead
    uint32_t cameraCollisionMask = 0;  // layers that block the view
    CameraBoom boom;
    float speedK = 0.3f;  // how much farther it stays behind at speed
    Routine travel;       // to the gun
};
