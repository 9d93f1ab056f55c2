#pragma once

#include "game/hud/cameras/BattleCamera.h"
#include "game/hud/cameras/CameraBoom.h"

// Follows a tank or car from behind its turret, and looks along the gun in zoom.
class GroundCamera : public BattleCamera {
public:
    float camZoomAimingSpeed = 0.1f;    // with which the zoomed view rises and sinks with the gun, a second
    float zoomAutoAimMinSqrDist = 125;  // nearer targets, by the squared distance, aren't followed in zoom

    void EachFrameLate() override;

    void OnZoomBtn() override;
    void CamRegularMotion() override;
    void ShowKillerMotion() override { CamRegularMotion(); }
    void ZoomMotion() override;

protected:
    void SwitchToMyVehicle() override;
    void SwitchToKiller() override;
    virtual void BeginView();  // it is there at once

    // Where it would stand without obstacles, and what it would look at.
    virtual Vec3 FollowPlace();
    virtual Vec3 FollowLookPoint() { return lookPointTransform->Position(); }

private:
    Vec3 FollowOffset();

    CameraBoom boom;
    float chosenDistance = 1;
    float speedK = 0.3f;  // how much farther it stays behind at speed
    Routine travel;       // to the gun
};
