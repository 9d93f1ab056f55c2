#include "game/bots/ground/TankBotAI.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "engine/math/Maths.h"
#include "engine/navigation/Navigation.h"
#include "engine/navigation/NavigationObstacle.h"
#include "engine/physics/Physics.h"
#include "game/battle/course/BattleController.h"
#include "game/battle/course/SpawnPoints.h"
#include "game/bots/brain/BotSettings.h"
#include "game/foundation/tools/MiscTools.h"
#include "game/vehicles/base/VehicleController.h"

static constexpr int aroundTanksTarget = 25;  // metres from its target within which it chooses a place

TankBotAI::TankBotAI(Ref<VehicleController> vehicle) : PathBotAI(std::move(vehicle), aroundTanksTarget) {}

void TankBotAI::MyBotUpdate() {
    BotAI::MyBotUpdate();
    ThisVehicle->MovePlayer();
}

// The button stays down for two frames, so that the vehicle sees it, whichever of the two is updated first.
Routine TankBotAI::Fire() {
    co_await Seconds(CurrentBehaviour->FireDelay());
    botFireButtonPressed = true;
    co_await NextFrame;
    co_await NextFrame;
    botFireButtonPressed = false;
}

// ---- Choosing a destination

// Chooses a point beyond or beside the position, as seen from the tank, so that the tank seldom has to turn round.
Vec3 TankBotAI::FindRandomPointNearPosition(Vec3 position, int radius) {
    constexpr int attempts = 10;
    constexpr float farthestGround = 60;  // metres from the point
    for (int attempt = 0; attempt < attempts; ++attempt) {
        const int ahead = MiscTools::RandomBelow(radius), aside = MiscTools::RandomBetween(-radius, radius - 1);
        const Vec3 point = position + ThisVehicle->object.Rotation() * Vec3{float(aside), 0, float(ahead)};
        if (Vec3 ground; Navigation::Nearest(point, ground, farthestGround, walkableMask)) return ground;
    }
    const auto spawnPoint = SpawnPoints::instance ? SpawnPoints::instance->GetRandomPoint(VehicleData()->teamId) : nullptr;
    return spawnPoint ? spawnPoint->Position() : position;
}

// Other vehicles block the way where they stand, so the path is updated while any are near. The tank's own obstacle is off meanwhile, and
// the mesh takes two frames to follow.
Routine TankBotAI::PathUpdating() {
    constexpr float crowded = 10;  // metres
    const float period = BotSettings::InForce().pathUpdateDelays.RandWithinRange();
    for (const auto& obstacle = ThisVehicle->SelfObstacle;; co_await Seconds(period)) {
        if (!Path.corners.empty() && Physics::InSphere(Position(), crowded, ThisVehicle->OthersLayerMask()).empty()) continue;
        if (obstacle) obstacle->Enabled(false);
        co_await NextFrame;
        co_await NextFrame;
        FindPath();
        co_await NextFrame;
        co_await NextFrame;
        if (obstacle) obstacle->Enabled(ThisVehicle->IsAvailable());  // destroyed tanks are in nobody's way
    }
}

// ---- Driving

// The farther the corner is to the side, the slower the tank drives. If the corner is behind it, it turns on the spot.
void TankBotAI::Move(bool forwards) {
    if (!FollowPath()) return;
    const Vec3 way = DirectionToWaypoint();
    const float direction = forwards ? 1 : -1;
    if (way.z > 0)
        Move(direction * Clamp01(1 - std::abs(way.x)), direction * Clamp(2 * way.x, -1, 1));
    else
        Move(0, way.x > 0 ? direction : -direction);
    KeepClearOfOthers();
}

void TankBotAI::Move(float speed, float rotSpeed) {
    SetSpeed(speed);
    SetRotation(rotSpeed);
}

// It neither turns nor drives into another vehicle.
void TankBotAI::KeepClearOfOthers() {
    constexpr float near = 20;  // metres, middle to middle
    const auto isNear = [&, here = Position()](const auto& entry) {
        return entry.second && entry.second != ThisVehicle && Distance(entry.second->object.Position(), here) < near;
    };
    const Box& body = ThisVehicle->BodyMeshBounds;
    if (body.Empty() || std::ranges::none_of(BattleController::allVehicles, isNear)) return;
    const Vec3 half = body.Size() * 0.5f;
    const Quat course = ThisVehicle->object.Rotation();
    const Vec3 bow = ThisVehicle->BodyMeshTransform()->World().Point(body.Centre()) + course.Forward() * half.z;
    const unsigned others = ThisVehicle->OthersLayerMask();
    if (Physics::Ray(bow, botXAxisControl > 0 ? course.Right() : -course.Right(), half.x + half.z, others)) SetRotation(0);
    if (Physics::SphereSweep(bow, half.x, course.Forward(), half.z, others)) SetSpeed(0);
}

bool TankBotAI::RotateToWaypoint() {
    constexpr float straight = 0.1f;  // the sine of some six degrees
    const float aside = DirectionToWaypoint().x;
    Move(0, Sign(aside));
    return std::abs(aside) < straight;
}

// ---- The states

// Despite the state's name, the tank keeps driving as before. Only its turret is controlled, for as long as there is a target in the sight.
Routine TankBotAI::StopStateUpdating() {
    const float unhurried = float(MiscTools::RandomBetween(5, 9)) / 10;  // seconds
    for (float time = 0;; co_await NextFrame) {
        time += Now::frameTime;
        ThisVehicle->TurretRotation();
        if (time < unhurried) co_await NextFrame;  // so at first it turns and looks only every other frame
        if (!ThisVehicle->TargetAimed()) co_return ResumeInterruptedOr(NormalState);
    }
}

Routine TankBotAI::CheckingIfStuck() {
    co_await NextFrame;
    for (;;) {
        const Pose before = ThisVehicle->object.World();
        co_await Seconds(stuckTime);
        const Pose after = ThisVehicle->object.World();
        const BotSettings& settings = BotSettings::InForce();
        if (!IsWaiting() && (after.position - before.position).LengthSquared() < settings.stuckVelocitySqrMagnitude &&
            Angle(before.rotation, after.rotation) < settings.stuckAngle)
            IsIn(StuckState) ? ResumeInterruptedOr(StuckState) : InterruptWith(StuckState);
    }
}

float TankBotAI::BlockedDirection() const {
    return Sign(botYAxisControl);
}

// Drives away from the obstacle while turning towards the corner, and then finishes the turn on the spot.
Routine TankBotAI::StuckStateUpdating() {
    // A long tank that turns in a narrow lane gets wedged. If it is stuck at the same place again, it tries the other directions in turn.
    constexpr float samePlace = 3;  // metres
    failedTries = Distance(std::exchange(stuckPlace, Position()), Position()) < samePlace ? failedTries + 1 : 0;
    if (failedTries == 0) {
        firstTurn = Sign(DirectionToWaypoint().x);
        firstDirection = BlockedDirection();
    }
    const float turn = failedTries % 2 ? -firstTurn : firstTurn, direction = failedTries / 2 % 2 ? -firstDirection : firstDirection;

    float left = BotSettings::InForce().timesToMoveBack.RandWithinRange();
    const float speed = direction * BotSettings::InForce().moveBackSpeeds.RandWithinRange();
    for (; left > 0; left -= Now::frameTime) {
        Move(-speed, turn);
        ThisVehicle->TurretRotation();
        co_await NextFrame;
    }
    while (!RotateToWaypoint() && !IsAtWaypoint()) co_await NextFrame;  // a tank that needs room to turn would keep circling a near corner
    ResumeInterruptedOr(NormalState);
}
