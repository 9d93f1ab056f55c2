#include "game/bots/ground/TankBotAING.h"

#include <cmath>

#include "engine/math/Maths.h"
#include "engine/physics/Physics.h"
#include "game/bots/ground/BotSettingsNG.h"
#include "game/vehicles/base/VehicleController.h"

// Throws when the edition's content has plain settings.
static const BotSettingsNG& Steering() {
    return dynamic_cast<const BotSettingsNG&>(BotSettings::InForce());
}

void TankBotAING::MyBotUpdate() {
    CheckIfFireNeed();
    CheckBotLifetime();
}

// Whether forwards or backwards, Throttle decides.
void TankBotAING::Move(bool) {
    if (!FollowPath()) return;
    const Vec3 way = DirectionToWaypoint();
    Move(Throttle(way), Clamp(way.x * Steering().xAxisControlMultiplier, -1, 1));
}

float TankBotAING::Throttle(Vec3 way) const {
    const BotSettingsNG& botSettings = Steering();
    const Quat course = ThisVehicle->object.Rotation();

    // 1. Uphill.
    const float pitch = SignedAngle(course.Forward(), ProjectOnPlane(course.Forward(), Vec3::Up), course.Right());
    if (pitch >= botSettings.groundAngleMax) return 1;

    // 2. The corner lies ahead.
    if (way.z > 0) {
        if (std::abs(way.x) > botSettings.dotProdRightFar) return botSettings.yAxisControlWaypointFarX;
        return std::abs(way.x) > botSettings.dotProdRightClose ? botSettings.yAxisControlWaypointCloseX : 1;
    }

    // 3. It lies behind: round in a curve, where there is room for one; else with the throttle for obstacles, which may be backwards.
    constexpr float height = 1.5f, room = 4;  // metres
    const bool isBlocked = bool(Physics::Ray(Position() + Vec3::Up * height, course.Forward(), room, ThisVehicle->hitMask));
    return isBlocked ? botSettings.yAxisControlObstacle : botSettings.yAxisControlWaypointBack;
}
