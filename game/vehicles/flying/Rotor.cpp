#include "game/vehicles/flying/Rotor.h"

#include "engine/data/SceneClass.h"
#include "engine/math/Maths.h"
#include "engine/objects/SceneObject.h"

SCENE_CLASS(Rotor, Component, inverseSpinning, idleSpinning, turnOver, spinRatio)

void Rotor::EachFrame() {
    if (idleSpinning) Rotate();
}

void Rotor::Rotate() {
    Spin(MIN_SPIN_SPEED * IDLE_SPIN_RATIO);
}

void Rotor::Rotate(float value) {
    Spin(Lerp(MIN_SPIN_SPEED, MAX_SPIN_SPEED, value));
}

Vec3 Rotor::GetAxisVector(TurnAxis axis) const {
    return object.Rotation() * (axis == TurnAxis::Y ? Vec3::Up : axis == TurnAxis::Z ? Vec3::Forward : Vec3::Right);
}

void Rotor::Spin(float degreesASecond) {
    const float angle = degreesASecond * spinRatio * Now::frameTime * (inverseSpinning ? -1.f : 1.f);
    object.Rotation((Quat::AngleAxis(angle, GetAxisVector(turnOver)) * object.Rotation()).Normalised());
}
