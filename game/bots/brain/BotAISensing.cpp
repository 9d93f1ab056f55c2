// What a bot notices, and what it makes of it: the routines that all kinds of vehicles share.

#include <algorithm>
#include <cmath>
#include <utility>

#include "engine/physics/Physics.h"
#include "game/battle/bonuses/BonusDispatcher.h"
#include "game/battle/bonuses/BonusItem.h"
#include "game/battle/course/BattleController.h"
#include "game/bots/brain/BotAI.h"
#include "game/bots/brain/BotSettings.h"
#include "game/foundation/options/GameData.h"
#include "game/vehicles/base/VehicleController.h"

namespace {
constexpr DelayRange lookAroundDelays{5, 10};  // seconds

// The first of those that have the least of something. Of equal ones, a second amount decides.
template <class T>
struct Least {
    Ref<T> found;
    float amount = INFINITY, second = INFINITY;

    void Consider(const Ref<T>& one, float itsAmount, float itsSecond = 0) {
        if (std::pair(itsAmount, itsSecond) >= std::pair(amount, second)) return;
        found = one;
        amount = itsAmount;
        second = itsSecond;
    }
};
}

// ---- Enemies

bool BotAI::IsEnemy(const Ref<VehicleController>& vehicle) const {
    return vehicle && vehicle != ThisVehicle && vehicle->IsAvailable() && !VehicleController::AreFriends(ThisVehicle, vehicle) &&
           !CurrentBehaviour->CheckIfBro(vehicle);
}

bool BotAI::CheckIfHumanTargetPreference(const Ref<VehicleController>& vehicle) const {
    return !GameData::IsTeamMode() && vehicle->IsBot() && CurrentBehaviour->HumanTargetPreference();
}

Ref<VehicleController> BotAI::GetClosestEnemyVehicle() {
    const Vec3 here = Position();
    Least<VehicleController> closest;
    for (const auto& [id, vehicle] : BattleController::allVehicles)
        if (IsEnemy(vehicle) && !CheckIfHumanTargetPreference(vehicle))
            closest.Consider(vehicle, (vehicle->object.Position() - here).LengthSquared());
    ClosestEnemyVehicle = closest.found;
    if (closest.amount < StopSqrDistanceToOtherVehicles) Target(closest.found);
    return closest.found;
}

// Weak is who has lost most of his armour, not who flies or drives something light: all bots would be after him from start to end. Of those
// who are about as badly hurt it takes the nearest, or the first scratch of the battle would draw them all to the same one.
Ref<VehicleController> BotAI::FindWeakestEnemyVehicle() const {
    constexpr float degrees = 4;  // of damage that it tells apart
    Least<VehicleController> weakest;
    for (const auto& [id, vehicle] : BattleController::allVehicles) {
        if (!IsEnemy(vehicle) || CheckIfHumanTargetPreference(vehicle)) continue;
        const float armorLeft = static_cast<float>(vehicle->Armor()) / static_cast<float>(vehicle->MaxArmor());
        weakest.Consider(vehicle, std::ceil(armorLeft * degrees), (vehicle->object.Position() - Position()).LengthSquared());
    }
    return weakest.found;
}

// Somebody right beside it who couldn't take a shot of his own gun.
Ref<VehicleController> BotAI::FindOneShotEnemyVehicle() const {
    const float sqrReach = BotSettings::InForce().oneShotTargetCheckDistance;
    for (const auto& [id, vehicle] : BattleController::allVehicles)
        if (IsEnemy(vehicle) && (vehicle->object.Position() - Position()).LengthSquared() <= sqrReach &&
            vehicle->Armor() < vehicle->Attack())
            return vehicle;
    return {};
}

Routine BotAI::GettingClosestVehicle() {
    for (;;) {
        GetClosestEnemyVehicle();
        co_await Seconds(lookAroundDelays.RandWithinRange());
    }
}

// Once in its life.
Routine BotAI::FindingOneShotEnemyVehicle() {
    co_await NextFrame;
    Ref<VehicleController> victim;
    while (!(victim = FindOneShotEnemyVehicle())) co_await Seconds(lookAroundDelays.RandWithinRange());
    Target(victim);
    SetState(&OneShotKillState, !IsIn(StuckState));
}

// A new battle's bots come one after the other. If they chose at once, the first would see nobody but the player, and most would begin with
// him.
Routine BotAI::FindingTarget() {
    constexpr float untilAllAreThere = 1.5f;  // seconds
    co_await Seconds(untilAllAreThere);
    for (;;) {
        CurrentBehaviour->FindTarget();
        co_await Seconds(CurrentBehaviour->FindingTargetDelay());
    }
}

// ---- Bonuses

// Any bonus near it makes it look; the one that it takes may lie farther away.
Ref<BonusItem> BotAI::GetClosestBonus() {
    const Vec3 here = Position();
    if (Physics::InSphere(here, BotSettings::InForce().bonusSeekingRadius, Layers::Mask({"Bonus"})).empty()) return {};
    Least<BonusItem> closest;
    for (const auto& bonus : BonusDispatcher::BonusItems())
        if (bonus && !bonus->IsTaken() && !std::ranges::count(inaccessibleBonuses, bonus))
            closest.Consider(bonus, (bonus->object.Position() - here).LengthSquared());
    return closest.found;
}

Routine BotAI::GettingClosestBonus() {
    co_await NextFrame;
    for (;;) {
        if (!IsIn(RevengeState) && !IsIn(StuckState)) ClosestBonus = GetClosestBonus();
        if (ClosestBonus) SetState(&TakingBonusState, true);
        co_await Seconds(BotSettings::InForce().seekingBonusDelays.RandWithinRange());
    }
}

// ---- The gun

Routine BotAI::Aiming() {
    for (;; co_await NextFrame) ThisVehicle->Aiming();
}

Routine BotAI::Shooting() {
    for (;; co_await NextFrame) {
        if (!BotTargetAimed() || WeaponReloadingProgress() < 1) continue;
        co_await CurrentBehaviour->Shoot();
        co_await Seconds(CurrentBehaviour->MainWeaponReloadTime);
    }
}
