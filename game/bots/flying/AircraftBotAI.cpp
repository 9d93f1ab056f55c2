#include "game/bots/flying/AircraftBotAI.h"

#include "engine/math/Maths.h"
#include "engine/physics/Physics.h"
#include "game/bots/brain/BotSettings.h"
#include "game/foundation/tools/MiscTools.h"
#include "game/gui/tools/MiscToolsScene.h"
#include "game/link/profile/GameDataModes.h"
#include "game/vehicles/flying/AircraftController.h"
#include "game/world/map/Map.h"

namespace {
// Moves a point into the map's inner bounds, if it has any. A bot that aimed at the waves near the bottom would fly into them.
Vec3 InsideBounds(Vec3 point) {
    constexpr float aboveBottom = 50;  // metres
    const auto bounds = Map::OutOfMapWarningCol();
    if (!bounds) return point;
    point.y = std::max(point.y, bounds->Bounds().min.y + aboveBottom);
    return bounds->ClosestPoint(point);
}

// Whole metres, from -reach to below reach.
float Scatter(float reach) {
    const int whole = TruncateToInt(reach);
    return whole > 0 ? float(MiscTools::RandomBetween(-whole, whole - 1)) : 0;
}

Vec3 Scatter(Vec3 reach) {
    return {Scatter(reach.x), Scatter(reach.y), Scatter(reach.z)};
}
}

AircraftBotAI::AircraftBotAI(Ref<VehicleController> vehicle) : BotAI(vehicle), thisAircraft(vehicle.As<AircraftController>()) {}

void AircraftBotAI::Init(BotBehaviours behaviour) {
    constexpr float beforeItAttacks = 12;  // seconds after its vehicle was created
    BotAI::Init(behaviour);
    tacticEndsAt = Now::time + SecondsUntil(beforeItAttacks);
}

// ---- Choosing a destination

void AircraftBotAI::FindPositionToMove() {
    constexpr int aroundOpponents = 150;     // metres
    constexpr float middleOfTheMap = 0.66f;  // share of its size
    if (FlightController::IsFireLesson() || IsIn(TakingBonusState)) return;
    if (GameData::IsTeamMode())
        PositionToMove = FindRandomPointNearPosition(OpponentsEpicenter(), aroundOpponents);
    else if (const auto bounds = Map::OutOfMapWarningCol())
        PositionToMove = FindRandomPointInsideCollider(*bounds, middleOfTheMap);
}

Vec3 AircraftBotAI::FindRandomPointNearPosition(Vec3 position, int radius) {
    return InsideBounds(position + Scatter(Vec3::One * float(radius)));
}

Vec3 AircraftBotAI::FindRandomPointInsideCollider(const Collider& collider, float accuracy) {
    const Box box = collider.Bounds();
    return collider.ClosestPoint(box.Centre() + Scatter(box.Size() * (accuracy / 2)));
}

void AircraftBotAI::OnTargetChanged(Ref<VehicleController> newTarget) {
    if (!newTarget) return;
    targetPositionOffset = MiscTools::RandomOnUnitSphere() * TARGET_POSITION_OFFSET_MAX;
    targetPositionOffset.z = -std::abs(targetPositionOffset.z);  // always to the south; ChooseTactic deals with the consequences
}

Vec3 AircraftBotAI::TargetPosition() const {
    return InsideBounds(Target()->object.Position() + (tactic == Tactic::Attack ? Vec3{} : targetPositionOffset));
}

bool AircraftBotAI::TargetIsInFront() const {
    return Target() && Dot(dirToTargetNormalized, ThisVehicle->object.Rotation().Forward()) > 0;
}

// ---- Flying there

void AircraftBotAI::Move(bool) {
    constexpr float steeringGain = 0.5f;
    constexpr float fullThrottleDistance = 1000;  // metres

    // 1. A learner's first target flies straight and slowly.
    if (FlightController::IsFireLesson()) {
        botXAxisControl = botYAxisControl = botThrottleLevelInputAxis = 0;
        return;
    }

    // 2. The goal.
    if (IsIn(TakingBonusState) && GivesUpBonus()) return ResumeInterruptedOr(NormalState);
    const Vec3 here = Position();
    if ((PositionToMove - here).LengthSquared() < BotSettings::InForce().clearWaypointSqrDistance) FindPositionToMove();
    if (Target() && !IsIn(TakingBonusState)) {
        if (thisAircraft) ChooseTactic();
        const Vec3 place = TargetPosition();
        if (tactic != Tactic::BreakAway) PositionToMove = place;
        dirToTargetNormalized = (place - here).Normalised();
    }

    // 3. The farther the goal is to the side, the harder it steers. It slows down as it comes near.
    const Vec3 way = PositionToMove - here;
    const Vec3 seen = ThisVehicle->object.World().DirectionInside(AvoidScenery(way.Normalised()));
    botXAxisControl = steeringGain * seen.x;
    botYAxisControl = -steeringGain * seen.y;
    botThrottleLevelInputAxis = Clamp01(way.Length() / fullThrottleDistance);
}

// A bonus that it has missed may lie inside its turning circle, and it would circle there for ever.
bool AircraftBotAI::GivesUpBonus() {
    constexpr float patience = 10;  // seconds
    if (!ClosestBonus) return true;
    if (std::exchange(soughtBonus, ClosestBonus) != ClosestBonus) seeksBonusUntil = Now::time + patience;
    if (Now::time < seeksBonusUntil) return false;
    inaccessibleBonuses.push_back(std::exchange(ClosestBonus, {}));
    return true;
}

// A plane that only kept its place beside the target would hardly ever point at it. So it attacks for a while, and withdraws to that place
// after a burst, when the time is up, or before it rams the target. If it stayed behind a beginner, it would shoot them down at once.
// Two planes that turn after each other never get a shot, and drift to the map's southern edge, because that place is always south of the
// target. So a plane that is near its target, but got no shot, breaks away to another place.
void AircraftBotAI::ChooseTactic() {
    constexpr DelayRange attackTimes{10, 16}, withdrawalTimes{2, 4}, breakTimes{6, 9};  // seconds
    constexpr float longestBurst = 5, rammingDistance = 60;
    const auto begin = [&](Tactic next, DelayRange times) {
        tactic = next;
        tacticEndsAt = Now::time + times.RandWithinRange();
    };

    const bool isOver = Now::time > tacticEndsAt;
    if (tactic != Tactic::Attack) {
        firedFor = 0;
        if (isOver) begin(Tactic::Attack, attackTimes);
        return;
    }
    if (botFireButtonPressed) firedFor += Now::frameTime;
    const float distance = Distance(Position(), Target()->object.Position());
    if (!isOver && distance > rammingDistance && firedFor < longestBurst) return;
    if (firedFor > 0 || distance > ThisVehicle->MaxAimDistance()) return begin(Tactic::Withdraw, withdrawalTimes);
    begin(Tactic::BreakAway, breakTimes);
    FindPositionToMove();
}

// Looks for ground or rock where the plane would be in a few seconds, and turns away from it as a ball would bounce.
Vec3 AircraftBotAI::AvoidScenery(Vec3 direction) {
    constexpr float foresight = 3, escapeTime = 1;  // seconds
    static const uint32_t scenery = Layers::Mask({"Terrain", "Default"});
    const Vec3 nose = ThisVehicle->object.Rotation().Forward();
    if (const auto hit = Physics::Ray(Position(), nose, ThisVehicle->ForwardSpeed() * foresight, scenery, Physics::Triggers::Ignored)) {
        escape = (ProjectOnPlane(nose, hit.normal).Normalised() + hit.normal).Normalised();
        escapesUntil = Now::time + escapeTime;
    }
    return Now::time < escapesUntil ? escape : direction;
}

// ---- The weapons

bool AircraftBotAI::HasTargetInReach() const {
    if (tactic != Tactic::Attack || !TargetIsInFront() || !Target()->IsAvailable()) return false;
    const Vec3 toTarget = Target()->object.Position() - Position();
    return Angle(ThisVehicle->object.Rotation().Forward(), toTarget) < ThisVehicle->MaxShootAngle() &&
           toTarget.Length() < ThisVehicle->MaxAimDistance();
}

Routine AircraftBotAI::Shooting() {
    while (thisAircraft) {
        botFireButtonPressed = HasTargetInReach();
        co_await Seconds(CurrentBehaviour->FireDelay());
    }
}

void AircraftBotAI::CheckIfFireNeed() {
    BotAI::CheckIfFireNeed();
    // A missile flies at whatever is in the plane's sight, even if that isn't the brain's target.
    if (thisAircraft && thisAircraft->Target() && thisAircraft->IsRequireSecondaryFire())
        thisAircraft->UseSecondaryWeapon(GunShellInfo::ShellType::Missile_SACLOS);
}
