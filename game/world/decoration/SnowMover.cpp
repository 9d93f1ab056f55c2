#include "game/world/decoration/SnowMover.h"

#include "engine/data/SceneClass.h"
#include "engine/drawing/scene/Camera.h"
#include "engine/math/Maths.h"

SCENE_CLASS(SnowMover, Component, targetTransform, effectDirectTransform, yDistance, maxShiftDistance, angleFrame)

void SnowMover::BeforeFirstFrame() {
    effectDirect = ProjectOnPlane(effectDirectTransform->Position() - object.Position(), Vec3::Up).Normalised();
}

void SnowMover::EachFrame() {
    if (!targetTransform)
        if (const auto camera = Camera::Main()) targetTransform = &camera->object;
    if (!targetTransform) return;
    const Vec3 targetDirect = ProjectOnPlane(targetTransform->Rotation().Forward(), Vec3::Up).Normalised();
    const float factor = InverseLerp(angleFrame.y, angleFrame.x, Angle(targetDirect, effectDirect));
    object.Position(targetTransform->Position() + Vec3::Up * yDistance + effectDirect * (factor * maxShiftDistance));
}
