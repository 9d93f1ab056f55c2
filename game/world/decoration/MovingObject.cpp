#include "game/world/decoration/MovingObject.h"

#include "engine/data/SceneClass.h"
#include "engine/objects/Now.h"
#include "game/gui/tools/MiscToolsScene.h"

SCENE_CLASS(MovingObject, Component, speed, direction, randomDirectionEnabled, verticalDirectionEnabled, rotationSpeed,
            changeDirectionSeconds, changeRotationSeconds)

void MovingObject::BeforeFirstFrame() {
    targetRotation = object.pose.rotation;
    CallEvery(changeDirectionSeconds, &MovingObject::ChangeDirection);
    CallEvery(changeRotationSeconds, &MovingObject::ChangeRotation);
}

void MovingObject::EachFrame() {
    object.Position(object.Position() + object.Rotation() * direction * (speed * Now::frameTime));
    object.pose.rotation = RotateTowards(object.pose.rotation, targetRotation, rotationSpeed * Now::frameTime);
}

void MovingObject::ChangeDirection() {
    if (!randomDirectionEnabled) return;
    direction = MiscTools::RandomOnUnitSphere();
    // Level in the object's own axes, which ChangeRotation may tilt.
    if (!verticalDirectionEnabled) direction = ProjectOnPlane(direction, Vec3::Up).Normalised();
}

void MovingObject::ChangeRotation() {
    if (randomDirectionEnabled) targetRotation = Quat::Look(MiscTools::RandomOnUnitSphere());
}
