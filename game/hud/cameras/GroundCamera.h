#pragma once

#include "game/hud/cameras/BattleCamera.h"
#include "game/hud/cameras/CameraBoom.h"

// Follows a tank or car from behind its turret, and looks along the gun in zoom.
class GroundCamera : public BattleCamera {
public:
    float camZoomAimingSpeed = 0.1f;    // radians a second with which the zoomed view follows the gun up and down
    float zoomAutoAimMinSqrDist = 125;  // nearer targets, by the squared distance, aren't followed in zoom

    void EachFrameLate() override;

    void OnZoomBtn() override;
    void CamRegularMotion() override;
    void ShowKillerMotion() override { CamRegularMotion(); }
    void ZoomMotion() override;

protected:
    void SwitchToMyVehicle() override;
    void SwitchToKiller() override;
    virtual void BeginView();  // of a vehicle: the camera is at its place at once, and doesn't glide there

    // Where it would stand without obstacles, and what it would look at.
    virtual Vec3 FollowPlace();
    virtual Vec3 FollowLookPoint() { return lookPointTransform->Position(); }

private:
    Vec3 FollowOffset();

    CameraBoom boom;
    float chosenDistance = 1;  // the settings' CamToTankScrollValue in the last frame
    float speedK = 0.3f;       // what speed adds to it: 0 to 0.2, and at first a little more
    Routine travel;            // to the gun
};
