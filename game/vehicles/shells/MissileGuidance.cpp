#include "game/vehicles/shells/MissileGuidance.h"

#include "engine/data/SceneClass.h"
#include "engine/math/Maths.h"
#include "engine/physics/Physics.h"
#include "game/foundation/tools/DT.h"
#include "game/vehicles/base/VehicleController.h"
#include "game/world/crash/CrashTriggerBase.h"

SCENE_RECORD(MissileGuidance, minSpeed, maxSpeed, rotationMinSpeed, rotationMaxSpeed, accelerationDistance)

bool MissileGuidance::SetTargetPosition(Vec3 from, const Ref<VehicleController>& target, Vec3 aimPointLocalToTarget) {
    this->target = target;
    this->aimPointLocalToTarget = aimPointLocalToTarget;
    flightDistance = 0;
    arrival = INFINITY;
    launchDistance = Distance(from, TargetPosition());
    if (!target) DT::LogError("Cannot guide missile. Target is null!");
    return bool(target);
}

Vec3 MissileGuidance::TargetPosition() {
    if (target) lastTargetPosition = target->object.World().Point(aimPointLocalToTarget);
    return lastTargetPosition;
}

bool MissileGuidance::TargetIsAvailable() const {
    return arrival < INFINITY || (target && target->IsAvailable());
}

bool MissileGuidance::HasReachedTarget(Vec3 missile) {
    constexpr float inTarget = 2;  // metres
    return TargetIsAvailable() && Distance(missile, TargetPosition()) < inTarget;
}

void MissileGuidance::HurryToTarget() {
    constexpr double moment = 0.1;  // seconds
    arrival = Now::time + moment;
}

void MissileGuidance::Move(SceneObject& missile, const Flight& flight) {
    if (arrival < INFINITY) {
        const Vec3 way = TargetPosition() - missile.Position();
        const auto left = float(arrival - Now::time);
        missile.Rotation(Quat::Look(way));
        return missile.Position(missile.Position() + way * (left > Now::frameTime ? Now::frameTime / left : 1));
    }

    // 1. Its progress is the distance behind it divided by the distance ahead.
    const Pose pose = missile.World();
    const Vec3 targetPoint = TargetPosition(), toTarget = targetPoint - pose.position;
    const float distance = toTarget.Length();
    const float flightProgress = distance > 0 ? Clamp01(flightDistance / distance) : 1;
    const float turn = Lerp(rotationMinSpeed, rotationMaxSpeed, flightProgress) * Now::frameTime;
    Vec3 step = Vec3::Forward * ((Lerp(minSpeed, maxSpeed, flightProgress) + flight.addedSpeed) * Now::frameTime);  // in its own axes

    // 2. Its new direction.
    const bool isLongShot = launchDistance > MIN_DISTANCE_TO_TARGET, leaving = isLongShot && flightDistance < accelerationDistance;
    const Vec3 aim = leaving ? pose.rotation.Forward() : toTarget.Normalised();
    Quat rotation = pose.rotation;
    if (flight.steers) rotation = isLongShot ? RotateTowards(rotation, Quat::Look(aim), turn) : Quat::Look(aim);

    // 3. If this step would take it past its target and farther away than it is now, it goes to the target instead.
    //    The check and the new step use its direction before this frame's turn, so it misses the target by that angle.
    if (flight.guardsOvershoot && flight.steers && Distance(pose.position + pose.Direction(step), targetPoint) > distance)
        step = pose.DirectionInside(aim * distance);

    // 4. A step is longer than the fuse's reach, so the missile could jump through the ground or a wall. It stops in front of them.
    const Vec3 direction = (rotation * step).Normalised();
    float length = step.Length();
    if (const auto hit = Physics::Ray(pose.position, direction, length, flight.hitMask, Physics::Triggers::Ignored))
        length = std::max(0.f, hit.distance - flight.reach / 2);

    missile.Rotation(rotation);
    missile.Position(pose.position + direction * length);
    CrashTriggerBase::BreakOnTheWay(pose.position, missile.Position());
    flightDistance += length;
}
