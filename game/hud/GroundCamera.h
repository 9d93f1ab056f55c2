#pragma once

#include "engine/physics/Physics.h"
#include "game/hud/BattleCamera.h"

// Follows a tank or car from behind its turret, comes closer when something stands between, and looks along the gun in zoom.
// A trigger on its object notices when it gets into the vehicle, which is then hidden.
class GroundCamera : public BattleCamera {
public:
    static inline Ref<GroundCamera> GroundCamInstance;

    float camZoomAimingSpeed = 0.1f;    // with which the zoomed view rises and sinks with the gun, a second
    float zoomAutoAimMinSqrDist = 125;  // nearer targets, by the squared distance, aren't followed in zoom
    float camTowardsSpeed = 18;         // back to its place when an obstacle is gone, units a second
    float sphereCastRadius = 0.3f;      // of what looks for obstacles
    float correctCamDistance = 1;       // that it keeps from them

    void WhenWoken() override;
    void EachFrameLate() override;
    void WhileInside(Ref<Collider> visitor) override;

    void OnZoomBtn() override;
    void CamRegularMotion() override;
    void ShowKillerMotion() override { CamRegularMotion(); }
    void ZoomMotion() override;

protected:
    void SwitchToMyVehicle() override;
    void SwitchToKiller() override;

private:
    Vec3 CamDeltaPos();
    void FindObstacle();
    void MoveAroundObstacles();
    void NormalMove();
    void MoveAlongView(float freeDistance);
    void BeginView();

    Vec3 camPos;                       // where it would be without obstacles
    Physics::Hit hitInfo;              // what stands between
    uint32_t cameraCollisionMask = 0;  // layers that block the view
    float viewDistance = INFINITY;     // from the gun, as far as obstacles allowed it
    float speedK = 0.3f;               // how much farther it stays behind at speed
    double hiddenUntil = 0;            // the vehicle, since the camera is inside it
    Routine travel;                    // to the gun
};
