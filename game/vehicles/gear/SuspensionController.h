#pragma once

#include "engine/objects/Component.h"

class TankAnimationController;
class VehicleController;

// Lets a tank's "Body" lag behind its "Suspension" while the ground pitches or rolls it.
class SuspensionController : public Component {
public:
    float suspensionAngle = 4;              // degrees
    float suspensionSpeed = 3.5f;           // the higher, the sooner the body follows
    float angularVelocityThreshold = 0.5f;  // radians a second; below it the body only follows

    void WhenWoken() override;
    void EachFrame() override { RotateBody(); }

private:
    void RotateBody();

    Ref<VehicleController> vehicleController;
    Ref<TankAnimationController> animationController;
    Ref<SceneObject> body, suspension;
};
