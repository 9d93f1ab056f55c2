#include "game/vehicles/flying/Aileron.h"

#include "engine/data/SceneClass.h"
#include "engine/math/Maths.h"
#include "engine/objects/SceneObject.h"

SCENE_CLASS(Aileron, Component, steering, reverseTurning, turnOverY)

void Aileron::BeforeFirstFrame() {
    defaultLocalRotation = object.pose.rotation;
}

void Aileron::Turn(Steering axis, float value) {
    if (axis != steering) return;
    value = Clamp(reverseTurning ? -value : value, -1, 1);  // a tilted device may ask for more
    if (std::abs(value - storedTurningValue) < 0.01f) return;
    storedTurningValue = value;
    // The value is the sine of the stick's angle.
    const float degrees = std::asin(value) * Degrees * STEERING_RATIO;
    object.pose.rotation = defaultLocalRotation * Quat::AngleAxis(degrees, turnOverY ? Vec3::Up : Vec3::Right);
}
