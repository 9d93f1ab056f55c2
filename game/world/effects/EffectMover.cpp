#include "game/world/effects/EffectMover.h"

#include "engine/data/SceneClass.h"

SCENE_CLASS(EffectMover, Component)

void EffectMover::SetTarget(const Ref<SceneObject>& newTarget, bool keepRotationOfTarget) {
    target = newTarget;
    needKeepRotationOfTarget = keepRotationOfTarget;
    if (target) localPositionToTarget = target->World().PointInside(object.Position());
}

void EffectMover::EachFrameLate() {
    if (!target) return;
    const Pose place = target->World();
    object.Position(place.Point(localPositionToTarget));
    if (needKeepRotationOfTarget) object.Rotation(place.rotation);
}
