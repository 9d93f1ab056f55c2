// What a bot notices, and what it decides from that: the routines that all kinds of vehicles share.

#include <algorithm>
#include <cmath>

#include "engine/physics/Physics.h"
#include "game/battle/bonuses/BonusDispatcher.h"
#include "game/battle/bonuses/BonusItem.h"
#include "game/battle/course/BattleController.h"
#include "game/bots/brain/BotAI.h"
#include "game/bots/brain/BotSettings.h"
#include "game/link/profile/GameDataModes.h"
#include "game/vehicles/base/VehicleController.h"

namespace {
constexpr DelayRange lookAroundDelays{5, 10};  // seconds

// Keeps the object with the least of something; of several, the first.
template <class T, class Amount = float>
struct Least {
    Ref<T> found;
    Amount amount{};

    void Consider(const Ref<T>& one, Amount itsAmount) {
        if (found && itsAmount >= amount) return;
        found = one;
        amount = itsAmount;
    }
};
}

// ---- Enemies

// Bots spare their "bros": countrymen who haven't hit them.
bool BotAI::IsEnemy(const Ref<VehicleController>& vehicle) const {
    return vehicle && vehicle != ThisVehicle && vehicle->IsAvailable() && !VehicleController::AreFriends(ThisVehicle, vehicle) &&
           !CurrentBehaviour->CheckIfBro(vehicle);
}

bool BotAI::CheckIfHumanTargetPreference(const Ref<VehicleController>& vehicle) const {
    return !GameData::IsTeamMode() && vehicle->IsBot() && CurrentBehaviour->HumanTargetPreference();
}

// Other bots' targets count, so that every enemy has someone after them, even one who stays out of the way, and nobody has all bots after
// them.
Ref<VehicleController> BotAI::GetClosestEnemyVehicle() {
    const auto isAfter = [this](const Ref<VehicleController>& other, const Ref<VehicleController>& enemy) {
        const auto brain = Of(other);
        return brain && other != ThisVehicle && other->IsAvailable() && brain->Target() == enemy;
    };
    const Vec3 here = Position();
    Least<VehicleController, std::pair<std::ptrdiff_t, float>> closest;
    for (const auto& [id, vehicle] : BattleController::allVehicles) {
        if (!IsEnemy(vehicle) || CheckIfHumanTargetPreference(vehicle)) continue;
        const auto hunters =
            std::ranges::count_if(BattleController::allVehicles, [&](auto& entry) { return isAfter(entry.second, vehicle); });
        closest.Consider(vehicle, {hunters, (vehicle->object.Position() - here).LengthSquared()});
    }
    ClosestEnemyVehicle = closest.found;
    const bool isSettled = CurrentBehaviour == FighterBehaviour.get() && IsEnemy(Target());  // a fighter chooses for itself
    if (closest.found && closest.amount.second < StopSqrDistanceToOtherVehicles && !isSettled) Target(closest.found);
    return closest.found;
}

Ref<VehicleController> BotAI::FindWeakestEnemyVehicle() const {
    Least<VehicleController> weakest;
    for (const auto& [id, vehicle] : BattleController::allVehicles)
        if (IsEnemy(vehicle) && !CheckIfHumanTargetPreference(vehicle)) weakest.Consider(vehicle, float(vehicle->Armor()));
    return weakest.found;
}

// An enemy right next to it that a single shot would destroy. The measure is the enemy's own attack, not the bot's.
Ref<VehicleController> BotAI::FindOneShotEnemyVehicle() const {
    const float sqrReach = BotSettings::InForce().oneShotTargetCheckDistance;  // the setting is in squared metres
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

// Happens only once in a bot's life.
Routine BotAI::FindingOneShotEnemyVehicle() {
    co_await NextFrame;  // until all routines have started, because the state that it may set pauses some of them
    Ref<VehicleController> victim;
    while (!(victim = FindOneShotEnemyVehicle())) co_await Seconds(lookAroundDelays.RandWithinRange());
    Target(victim);
    // A stuck bot resumes what it did before it got stuck, now with this target.
    IsIn(StuckState) ? ResumeInterruptedOr(OneShotKillState) : InterruptWith(OneShotKillState);
}

Routine BotAI::FindingTarget() {
    for (;;) {
        CurrentBehaviour->FindTarget();
        co_await Seconds(CurrentBehaviour->FindingTargetDelay());
    }
}

// ---- Bonuses

// Any bonus nearby makes it look, but the one that it chooses may be farther away.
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
    co_await NextFrame;  // until all routines have started, because the state that it may set pauses one of them
    for (;;) {
        ClosestBonus = GetClosestBonus();
        if (ClosestBonus) InterruptWith(TakingBonusState);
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
        co_await Seconds(CurrentBehaviour->MainWeaponReloadTime);  // from when it joined the battle: no effect makes it fire faster
    }
}
