#include "game/bots/brain/PathBotAI.h"

#include <algorithm>
#include <cassert>
#include <cmath>

#include "engine/navigation/Navigation.h"
#include "game/battle/course/BattleController.h"
#include "game/bots/brain/BotSettings.h"
#include "game/link/profile/GameDataModes.h"

namespace {
// Metres within which a destination is chosen.
constexpr int aroundOpponents = 30, aroundItself = 40, afterFailedBonus = 30;
}

PathBotAI::PathBotAI(Ref<VehicleController> vehicle, int aroundTarget)
    : BotAI(std::move(vehicle)), walkableMask(1 << Navigation::AreaNamed("Walkable")), aroundTarget(aroundTarget) {
    assert(aroundTarget > 0);
}

// ---- Choosing a destination

void PathBotAI::FindPositionToMove() {
    if (IsLearnersOpponent()) {
        FindPlaceInFrontOfLearner();
    } else if (!IsIn(TakingBonusState)) {
        PositionToMove = Target()                 ? FindRandomPointNearPosition(PlaceAtTarget(), aroundTarget)
                         : GameData::IsTeamMode() ? FindRandomPointNearPosition(OpponentsEpicenter(), aroundOpponents)
                                                  : FindRandomPointNearPosition(Position(), aroundItself);
        FindPath();
    } else if (!FindPath()) {  // it is already going to the bonus
        PositionToMove = FindRandomPointNearPosition(Position(), afterFailedBonus);
        if (!std::ranges::count(inaccessibleBonuses, ClosestBonus)) inaccessibleBonuses.push_back(ClosestBonus);
        ResumeInterruptedOr(NormalState);
    }
}

Vec3 PathBotAI::PlaceAtTarget() {
    return Target()->object.Position();
}

bool PathBotAI::FindPath() {
    CurrentWaypoint = 0;
    // A safeguard: no path leads to NaN. PlaceAtTarget() could return that again, so the target's own position is used.
    if (std::isnan(PositionToMove.LengthSquared()))
        PositionToMove = FindRandomPointNearPosition(Target() ? Target()->object.Position() : Position(), aroundTarget);
    Navigation::FindPath(Underneath(Position()), Underneath(PositionToMove), walkableMask, Path);
    if (!Path.corners.empty()) Path.corners.front() = Position();
    return Path.status == NavigationPath::Status::Complete;
}

// ---- Following the path

bool PathBotAI::FollowPath() {
    if (Path.corners.empty()) return false;

    // 1. A fighter that has its target in the sight stops looking for a path.
    if (CurrentBehaviour == FighterBehaviour.get() && BotTargetAimed() && Target() == ThisVehicle->Target()) InterruptWith(StopState);

    // 2. At the end of the path it needs another.
    if (IsWaiting()) {
        SetSpeed(0);
        SetRotation(0);
        return false;
    }
    if (CurrentWaypoint < 0 || CurrentWaypoint >= std::ssize(Path.corners)) {
        FindPositionToMove();
        FindPath();  // FindPositionToMove doesn't always look for the path
        return false;
    }

    // 3. The corner to steer to. Once it is near, the next frame takes the one after it.
    CurrentWaypointPos = Path.corners[CurrentWaypoint];
    if (IsAtWaypoint()) ++CurrentWaypoint;
    return true;
}

// A learner's opponent stays where it has arrived, so that the learner can aim at it. It doesn't stay right in front of the learner.
bool PathBotAI::IsWaiting() const {
    constexpr float tooNear = 12;  // metres
    return IsLearnersOpponent() && CurrentWaypoint >= std::ssize(Path.corners) &&
           Distance(Position(), BattleController::MyVehicle()->object.Position()) > tooNear;
}

bool PathBotAI::IsAtWaypoint() const {
    return (CurrentWaypointPos - Position()).LengthSquared() < BotSettings::InForce().clearWaypointSqrDistance;
}

Vec3 PathBotAI::DirectionToWaypoint() const {
    return ThisVehicle->object.World().DirectionInside((CurrentWaypointPos - Position()).Normalised());
}

void PathBotAI::Travel() {
    Move(/*forwards=*/true);
    ThisVehicle->TurretRotation();
}
