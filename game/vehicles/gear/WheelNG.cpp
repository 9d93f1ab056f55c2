#include "game/vehicles/gear/WheelNG.h"

#include "engine/data/SceneClass.h"
#include "engine/math/Maths.h"
#include "game/vehicles/tanks/TankControllerNG.h"

SCENE_CLASS(WheelNG, Component, col, wheel, isSteering, limitVisualAngle, maxVisualAngle)

void WheelNG::BeforeFirstFrame() {
    tc = object.GetAbove<TankControllerNG>();
    if (!tc) return Enabled(false);  // in the hangar, which uses the same model
    OnNowImMaster();
}

void WheelNG::OnNowImMaster() {
    if (tc) col->object.Active(tc->IsMine());
}

void WheelNG::EachFrame() {
    if (!tc->IsAvailable()) return;
    const bool isMine = tc->IsMine();
    wheel->Position(isMine ? col->HubPosition() : FeelForGround());

    if (isSteering) steer = isMine ? col->steerAngle : tc->cloneSteer * steerQualifier;
    if (limitVisualAngle) steer = Clamp(steer, -maxVisualAngle, maxVisualAngle);
    wheel->pose.rotation = Quat::Euler(rotationValue, steer, 0);

    constexpr float degreesASecond = 6;  // of one revolution a minute
    rotationValue = Repeat(rotationValue + Now::frameTime * SpeedToRpm(tc->speed, col->radius) * degreesASecond, 360);
}

Vec3 WheelNG::FeelForGround() {
    const Pose place = col->object.World();
    const Vec3 top = place.Point(col->centre), up = place.rotation.Up();
    cloneHit = Physics::Ray(top, -up, col->suspensionDistance + col->radius, WheelCollider::GroundLayers(), Physics::Triggers::Ignored);
    isCloneHitGround = bool(cloneHit);
    return isCloneHitGround ? cloneHit.point + up * col->radius : top - up * col->suspensionDistance;
}

bool WheelNG::TryGetGroundTouchHit(Vec3& point, Vec3& normal) {
    const Physics::Hit& hit = tc && tc->IsMine() ? col->GroundHit() : cloneHit;
    point = hit.point;
    normal = hit.normal;
    return isHitGround = bool(hit);
}
