#include "game/bots/flying/HelicopterBotAI.h"

#include <algorithm>
#include <cmath>

#include "engine/math/Maths.h"
#include "engine/navigation/Navigation.h"
#include "game/battle/course/BattleController.h"
#include "game/foundation/tools/MiscTools.h"
#include "game/vehicles/flying/HelicopterController.h"

namespace {
constexpr int aroundHelicoptersTarget = 2;  // metres
constexpr float firingCone = 4;             // degrees from its nose
constexpr float firingRange = 110;          // metres, as far as the gun reaches
}

HelicopterBotAI::HelicopterBotAI(Ref<VehicleController> vehicle)
    : PathBotAI(vehicle, aroundHelicoptersTarget), thisHelicopter(vehicle.As<HelicopterController>()) {}

// ---- Its target

void HelicopterBotAI::OnTargetChanged(Ref<VehicleController> newTarget) {
    constexpr float distance = 90;  // metres
    if (!newTarget) return;
    const float behind = MiscTools::RandomBetween(0.f, 1.f), around = MiscTools::RandomBetween(0.f, 360.f);  // evenly over half a sphere
    targetPositionCorrection = Quat::Euler(0, 0, around) * Vec3{std::sqrt(1 - behind * behind), 0, -behind} * distance;
}

Vec3 HelicopterBotAI::TargetPosition() const {
    return Target()->object.World().Point(targetPositionCorrection);
}

bool HelicopterBotAI::TargetIsInFront() const {
    return Target() && Dot(dirToTargetNormalized, ThisVehicle->object.Rotation().Forward()) > 0;
}

// A bot can't raise its nose, which dips with its speed. Once an enemy is in its sight, the gun adjusts to the height, and the bot only has
// to get the bearing right.
void HelicopterBotAI::LookAtTarget() {
    if (!Target()) return;
    const Vec3 way = Target()->object.Position() - Position();
    dirToTargetNormalized = (BotTargetAimed() ? ProjectOnPlane(way, ThisVehicle->object.Rotation().Up()) : way).Normalised();
}

// ---- Choosing a destination

// It flies at its target, passes it, and turns back when it has room. Bots that hovered in front of a player would soon hang there in a
// heap, all in the middle of the player's sight.
Vec3 HelicopterBotAI::PlaceAtTarget() {
    constexpr float passes = 25, turns = 65;  // metres
    constexpr double longestWay = 8;          // seconds, because at the map's edge it never gets as far as `turns`
    const float distance = Distance(Position(), Target()->object.Position());
    if (withdraws) {
        withdraws = distance < turns && Now::time < turnsAt;
    } else if (distance < passes) {
        withdraws = true;
        turnsAt = Now::time + longestWay;
    }
    return withdraws ? TargetPosition() : Target()->object.Position();
}

Vec3 HelicopterBotAI::FindRandomPointNearPosition(Vec3 position, int radius) {
    // Whole metres, from -radius to just below radius.
    const auto draw = [radius] { return float(MiscTools::RandomBetween(-radius, radius - 1)); };
    return position + Vec3{draw(), draw(), draw()};
}

// It would circle for ever above or below a bonus that hangs higher or lower than it flies.
bool HelicopterBotAI::FindPath() {
    constexpr float reach = 9;  // metres from which a bonus can be taken
    return PathBotAI::FindPath() && (!IsIn(TakingBonusState) || std::abs(PositionToMove.y - Position().y) < reach);
}

Vec3 HelicopterBotAI::Underneath(Vec3 point) const {
    constexpr float farthest = 70;  // metres
    Navigation::Nearest(point, point, farthest, walkableMask);
    return point;
}

// ---- Flying

void HelicopterBotAI::Move(bool) {
    constexpr float waysBelow = 20;  // metres; its path always lies this far below it, however high it flies
    if (IsLearnersOpponent()) return HoverAtPlace();
    LookAtTarget();
    for (Vec3& corner : Path.corners) corner.y = Position().y - waysBelow;
    if (!FollowPath()) return;
    const Vec3 way = DirectionToWaypoint();
    const bool isAhead = way.z > 0;  // otherwise it turns as sharply as it can, at full speed
    SetRotation(isAhead ? way.x : way.x > 0 ? 1 : -1);
    // Paths lie below, so way.y is above 0 only while the helicopter is tilted away from the corner.
    SetSpeed(isAhead ? -way.y : way.y > 0 ? -1 : 1);
}

// Learners can hit something that hovers in front of them at the same height.
void HelicopterBotAI::HoverAtPlace() {
    constexpr float tooNear = 15, there = 4, slowsDown = 25, climbs = 5;  // metres
    if (Distance(Position(), BattleController::MyVehicle()->object.Position()) < tooNear) FindPositionToMove();
    const Vec3 way = ThisVehicle->object.World().PointInside(PositionToMove);
    const float distance = std::hypot(way.x, way.z);
    const bool isThere = distance < there;
    SetRotation(isThere ? 0 : way.z > 0 ? way.x / distance : Sign(way.x));
    SetSpeed(isThere || way.z < 0 ? 0 : way.z / distance * Clamp01(distance / slowsDown));
    botYAxisAltControl = Clamp((PositionToMove.y - Position().y) / climbs, -1, 1);
}

// The controls stay as they were, for as long as its target is in the sight.
Routine HelicopterBotAI::StopStateUpdating() {
    do co_await NextFrame;
    while (Target() && Target() == ThisVehicle->Target());
    ResumeInterruptedOr(NormalState);
}

// ---- Weapons

Routine HelicopterBotAI::Shooting() {
    if (!thisHelicopter) co_return;
    for (;; co_await Seconds(CurrentBehaviour->FireDelay())) {
        LookAtTarget();
        botFireButtonPressed = TargetIsInFront() && Target()->IsAvailable() &&
                               Distance(Position(), Target()->object.Position()) < firingRange &&
                               Angle(ThisVehicle->object.Rotation().Forward(), dirToTargetNormalized) < firingCone;
    }
}

// It fires missiles with the gun's button, whenever one is loaded. They follow whatever is in the sight, so that must be an enemy.
void HelicopterBotAI::CheckIfFireNeed() {
    PathBotAI::CheckIfFireNeed();
    if (thisHelicopter && thisHelicopter->IsRequireSecondaryFire() && BotTargetAimed())
        thisHelicopter->UseSecondaryWeapon(GunShellInfo::ShellType::Missile_SACLOS);
}
