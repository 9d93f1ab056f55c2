#include "game/bots/brain/PathBotAI.h"

#include <algorithm>
#include <cassert>
#include <cmath>

#include "engine/navigation/Navigation.h"
#include "game/battle/bonuses/BonusItem.h"
#include "game/battle/course/BattleController.h"
#include "game/bots/brain/BotSettings.h"
#include "game/options/GameData.h"

namespace {
// Metres within which a destination is drawn.
constexpr int aroundOpponents = 30, aroundItself = 40, afterFailedBonus = 30;
}

PathBotAI::PathBotAI(Ref<VehicleController> vehicle, int aroundTarget)
    : BotAI(std::move(vehicle)), walkableMask(1 << Navigation::AreaNamed("Walkable")), aroundTarget(aroundTarget) {
    assert(aroundTarget > 0);
}

// ---- Where to

void PathBotAI::FindPositionToMove() {
    if (IsLearnersOpponent()) {
        FindPlaceBeforeLearner();
    } else if (!IsIn(TakingBonusState)) {
        PositionToMove = Target()                 ? FindRandomPointNearPosition(PlaceAtTarget(), aroundTarget)
                         : GameData::IsTeamMode() ? FindRandomPointNearPosition(OpponentsEpicenter(), aroundOpponents)
                                                  : FindRandomPointNearPosition(Position(), aroundItself);
        FindPath();
    } else if (!FindPath()) {  // to the bonus, where it is going already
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
    // No way leads to a place that is no number. PlaceAtTarget() could give the same again, so the target itself counts.
    if (std::isnan(PositionToMove.LengthSquared()))
        PositionToMove = FindRandomPointNearPosition(Target() ? Target()->object.Position() : Position(), aroundTarget);
    Navigation::FindPath(Underneath(Position()), Underneath(PositionToMove), walkableMask, Path);
    if (!Path.corners.empty()) Path.corners.front() = Position();
    return Path.status == NavigationPath::Status::Complete;
}

// ---- On the way

bool PathBotAI::FollowPath() {
    if (Path.corners.empty()) return false;

    // 1. A fighter who has his target in the sight stops looking for a way.
    if (CurrentBehaviour == FighterBehaviour.get() && BotTargetAimed() && Target() == ThisVehicle->Target()) InterruptWith(StopState);

    // 2. At the end of the path it needs another.
    if (IsWaiting()) {
        SetSpeed(0);
        SetRotation(0);
        return false;
    }
    if (CurrentWaypoint < 0 || CurrentWaypoint >= std::ssize(Path.corners)) {
        FindPositionToMove();
        FindPath();  // not every choice of a place has looked for the way
        return false;
    }

    // 3. The corner to steer for. Once it is near, the next frame takes the one after it.
    CurrentWaypointPos = Path.corners[CurrentWaypoint];
    if (IsAtWaypoint()) ++CurrentWaypoint;
    return true;
}

// A learner's opponent stands still where it has got to, so that he can aim at it. Right before him it doesn't stay.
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
