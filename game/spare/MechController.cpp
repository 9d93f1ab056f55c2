#include "game/spare/MechController.h"

#include "engine/data/SceneClass.h"
#include "engine/input/RawInput.h"
#include "engine/objects/Now.h"
#include "engine/spare/Animator.h"
#include "game/gui/controls/Input.h"
#include "game/gui/tools/MiscToolsScene.h"

SCENE_CLASS(MechController, Component, walkSpeed, turnSpeed, bodyRotationSpeed, body, animator)

static constexpr float SpeedStep = 0.05f, RestingAxis = 0.000001f;

bool MechController::FireButtonPressed() const {
    return Bravik::Input::GetButtonDown("Fire Primary");
}

float MechController::TurretAxisControl() {
    return Bravik::Input::GetAxis("Turret Rotation");
}

float MechController::XAxisControl() {
    return Bravik::Input::GetAxis("Turn Left/Right");
}

float MechController::YAxisControl() {
    return Bravik::Input::GetAxis("Move Forward/Backward");
}

void MechController::WhenWoken() {
    if (!animator) animator = object.Get<Animator>();
}

void MechController::EachFrame() {
    animator->SetFloat("Turn", XAxisControl() * turnSpeed);
    animator->SetFloat("Walk", YAxisControl() * walkSpeed);
    if (const float axis = TurretAxisControl(); std::abs(axis) > RestingAxis)
        MiscTools::Turn(*body, Vec3::Up * (axis * bodyRotationSpeed * Now::frameTime));

    const int steps = RawInput::Pressed(KeyNamed("Keypad +")) - RawInput::Pressed(KeyNamed("Keypad -"));
    for (float* speed : {&walkSpeed, &turnSpeed, &bodyRotationSpeed}) *speed += float(steps) * SpeedStep;
}
