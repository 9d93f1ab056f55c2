#include "game/vehicles/flying/Propeller.h"

#include "engine/data/SceneClass.h"
#include "engine/objects/Now.h"
#include "engine/objects/SceneObject.h"

SCENE_CLASS(Propeller, Component, inverseSpinning, idleSpinning, idleSpeed, axis)

void Propeller::EachFrame() {
    if (idleSpinning) Rotate(idleSpeed * Now::frameTime);
}

void Propeller::Rotate(float value) {
    const float degrees = (inverseSpinning ? -value : value) * SPIN_RATIO;
    object.pose.rotation = (object.pose.rotation * Quat::AngleAxis(degrees, axis)).Normalised();
}
