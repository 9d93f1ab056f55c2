#pragma once

#include <set>

#include "engine/physics/Physics.h"
#include "game/hud/BattleCamera.h"

// Follows a tank or car from behind its turret, comes closer when something stands between, and looks along the gun in zoom.
class GroundCamera : public BattleCamera {
public:
    static inline Ref<GroundCamera> GroundCamInstance;

    float camZoomAimingSpeed = 0.1f;    // with which the zoomed view turns to the gun's direction, a second
    float zoomAutoAimMinSqrDist = 125;  // nearer targets, by the squared distance, aren't followed in zoom
    float camTowardsSpeed = 18;         // past an obstacle, units a second
    float sphereCastRadius = 0.3f;      // of what looks for obstacles
    float correctCamDistance = 1;       // that it keeps from them

    void SetCamDeltaPosition(Vec3 position);  // its place behind the vehicle in view, given in the world

    void WhenWoken() override;
    void EachFrameLate() override;
    void WhenEntered(Ref<Collider> visitor) override;
    void WhileInside(Ref<Collider> visitor) override;
    void WhenLeft(Ref<Collider> visitor) override;

    void OnZoomBtn() override;
    void CamRegularMotion() override;
    void ShowKillerMotion() override;
    void ZoomMotion() override;

protected:
    void SwitchToMyVehicle() override;
    void SwitchToKiller() override;
    virtual void MoveAroundObstacles();
    virtual void NormalMove();

    Vec3 camPos;       // where it wants to be
    Vec3 camDeltaPos;  // seen from the turret: to the right, up, and along its level direction
    Physics::Hit hitInfo;
    unsigned cameraCollisionMask = 0;
    float speedK = 0.3f;  // how much farther it stays behind at speed

private:
    void LookAtTurret();
    void TakeCollisionMask();
    bool IsPartOfVehicleInView(const Ref<Collider>& visitor) const;
    Routine ChangeFieldOfView();

    std::set<Ref<Collider>> touched;  // parts of the vehicle in view that the camera is inside of
    Routine fieldOfViewRoutine;
};
