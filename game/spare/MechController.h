#pragma once

#include "engine/objects/SceneObject.h"

class Animator;

// Spare: a walking prototype, steered like a tank. Plus and minus on the keypad change its speeds.
class MechController : public Component {
public:
    float walkSpeed = 1, turnSpeed = 1;  // of its animations
    float bodyRotationSpeed = 100;       // degrees a second
    Ref<SceneObject> body;
    Ref<Animator> animator;  // with the floats "Walk" and "Turn"; if not set, the one on this object

    virtual bool FireButtonPressed() const;
    virtual float TurretAxisControl();
    virtual float XAxisControl();
    virtual float YAxisControl();

    void WhenWoken() override;
    void EachFrame() override;
};
