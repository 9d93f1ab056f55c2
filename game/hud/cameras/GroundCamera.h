#pragma once

#include "game/hud/cameras/BattleCamera.h"
#include "game/hud/cameras/CameraBoom.h"

// Follows a tank or car from behind its turret, and looks along the gun in zoom.
class GroundCamera : public BattleCamera {
public:
    float camZoomAimingSpeed = 0.1f;    // radians a second at which the zoomed view follows the gun up and down
    float zoomAutoAimMinSqrDist = 125;  // metres squared; nearer targets aren't followed in zoom

    void EachFrameLate() override;

    void OnZoomBtn() override;
    void CamRegularMotion() override;
    void ShowKillerMotion() override { CamRegularMotion(); }
    void ZoomMotion() override;

protected:
    void SwitchToMyVehicle() override;
    void SwitchToKiller() override;
    virtual void BeginView();  // puts the camera in its place at once, without gliding there

    // Where the camera would be without obstacles, and what it would look at.
    virtual Vec3 FollowPlace();
    virtual Vec3 FollowLookPoint() { return lookPointTransform->Position(); }

private:
    Vec3 FollowOffset();

    CameraBoom boom;
    float chosenDistance = 1;  // CamToTankScrollValue of the settings, as of the last frame
    float speedK = 0.3f;       // added to chosenDistance at speed: 0 to 0.2, and at first a little more
    Routine travel;            // the camera's way to the gun
};
