#pragma once

#include "game/hud/cameras/BattleCamera.h"
#include "game/hud/cameras/CameraBoom.h"

class CarController;

// Chases the own car from behind its turret, a little late, so that a slide is seen.
class CarCamera : public BattleCamera {
public:
    static inline Ref<CarCamera> Instance;

    float speed = 3;  // shares of the way to its place, a second

    void WhenWoken() override;
    void EachFrameLate() override;

    void CamRegularMotion() override;
    void ShowKillerMotion() override {}  // it stays where the car was destroyed
    void ReturnToStart() override;
    void SetFOV();  // a frame's way to the wanted field of view

    // Spare: cars have neither a button nor a key for the zoom.
    void OnZoomBtn() override;
    void ZoomMotion() override;

protected:
    void SwitchToMyVehicle() override;

private:
    void SetUp();

    Vec3 camPos;  // where it would be without obstacles
    CameraBoom boom;
    Vec3 startPosition;
    Quat startRotation;
    Ref<CarController> myCar;
};
