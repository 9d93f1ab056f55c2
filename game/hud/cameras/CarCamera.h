#pragma once

#include "game/hud/cameras/BattleCamera.h"
#include "game/hud/cameras/CameraBoom.h"

class CarController;

// Follows the player's car from behind its turret, with a delay that makes skids visible.
class CarCamera : public BattleCamera {
public:
    static inline Ref<CarCamera> Instance;

    float speed = 3;  // metres a second for each metre that the camera is behind its place

    void WhenWoken() override;
    void EachFrameLate() override;

    void CamRegularMotion() override;
    void ShowKillerMotion() override {}  // the camera stays where the car was destroyed
    void ReturnToStart() override;
    void SetFOV();  // moves the field of view by one frame's step towards camFOV

    // Spare: cars have neither a button nor a key for the zoom.
    void OnZoomBtn() override;
    void ZoomMotion() override;

protected:
    void SwitchToMyVehicle() override;

private:
    void SetUp();
    void ClearNothing();

    Vec3 camPos;  // where the camera would be without obstacles
    CameraBoom boom;
    Vec3 startPosition;
    Quat startRotation;
    Ref<CarController> myCar;
};
