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

// Throttle decides whether it goes forwards or backwards.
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

    // 3. The corner lies behind. With room ahead it drives a curve; otherwise the throttle for obstacles applies, which may be reverse.
    constexpr float height = 1.5f, room = 4;  // metres
    const bool isBlocked = bool(Physics::Ray(Position() + Vec3::Up * height, course.Forward(), room, ThisVehicle->HitMask()));
    return isBlocked ? botSettings.yAxisControlObstacle : botSettings.yAxisControlWaypointBack;
}
