#include "game/bots/brain/BotBehaviour.h"

#include "game/battle/bonuses/BonusItem.h"
#include "game/battle/connection/GameDataBots.h"
#include "game/battle/course/BattleController.h"
#include "game/battle/course/BattleEvents.h"
#include "game/bots/brain/BotAI.h"
#include "game/bots/brain/BotSettings.h"
#include "game/foundation/tools/MiscTools.h"
#include "game/link/profile/GameDataModes.h"
#include "game/vehicles/base/VehicleController.h"

BotBehaviour::BotBehaviour(::BotAI& botAI)
    : BotAI(botAI),
      MainWeaponReloadTime(botAI.ThisVehicle->GetWeapon(GunShellInfo::ShellType::Usual).ReloadingTimeSeconds()),
      myVehicle(BattleController::MyVehicle()) {
    if (!GameData::IsTeamMode()) settingTargetPreference = botAI.ThisVehicle->Run(SettingTargetPreference());
}

BotBehaviour::~BotBehaviour() {
    settingTargetPreference.Stop();
    for (const auto& [attacker, routine] : BroForgivenessRoutines) routine.Stop();
}

// ---- The gun

Routine BotBehaviour::Shoot() {
    if (BotAI.BotTargetAimed() && BotAI.WeaponReloadingProgress() >= 1) co_await BotAI.Fire();
}

float BotBehaviour::ReactionTime(int fewestMilliseconds) {
    return float(MiscTools::RandomBetween(fewestMilliseconds, 99)) / 1000;
}

// ---- Preferences

Routine BotBehaviour::SettingTargetPreference() {
    for (;;) {
        humanTargetPreference = MiscTools::RandomBelow(100) < GameData::targetHumanChance;
        co_await RealSeconds(BotSettings::InForce().setTargetPreferenceDelay);
    }
}

bool BotBehaviour::CheckIfBro(const Ref<VehicleController>& vehicle) const {
    return !GameData::IsTeamMode() && vehicle->data->country == BotAI.VehicleData()->country &&
           !BroAttackers.contains(vehicle->data->playerId);
}

// Each hit by a countryman restarts the time for which they are an enemy. In a team battle nobody is spared, so the end of that time only
// makes the bot choose its target again.
void BotBehaviour::CheckAttacker(int attackerId) {
    const auto attacker = BattleController::Vehicle(attackerId);
    if (!attacker || attacker->data->country != BotAI.VehicleData()->country) return;
    BroAttackers.insert(attackerId);
    Routine& forgiving = BroForgivenessRoutines[attackerId];
    forgiving.Stop();
    forgiving = BotAI.ThisVehicle->Run(ForgiveBro(attackerId));
}

Routine BotBehaviour::ForgiveBro(int attackerId) {
    co_await Seconds(BotSettings::InForce().broForgivenessTimeout);
    BroAttackers.erase(attackerId);
    BroForgivenessRoutines.erase(attackerId);
    if (const auto bro = BattleController::Vehicle(attackerId); bro && bro == BotAI.Target()) BotAI.Target(nullptr);
}

// ---- Revenge

void BotBehaviour::OnBotTakesDamage(const TakenHit& hit) {
    if (hit.victimId == BotAI.VehicleData()->playerId) OnDamage(hit.attackerId);
}

void BotBehaviour::OnCritHit(const Ref<VehicleController>& attacker) {
    TakeRevenge(attacker);
}

void BotBehaviour::TakeRevenge(const Ref<VehicleController>& attacker) {
    if (!attacker) return;
    BotAI.Target(attacker);
    BotAI.ResumeInterruptedOr(BotAI.RevengeState);  // an interrupted state resumes first, now with the attacker as target
    BotAI.GetDirectionsToTarget();
}

void BotBehaviour::OnVehicleKilled(const Kill& kill) {
    EndChaseOf(kill.victimId);
}

void BotBehaviour::OnVehicleLeftTheGame(int playerId) {
    EndChaseOf(playerId);
}

void BotBehaviour::EndChaseOf(int playerId) {
    const bool isChasing = BotAI.IsIn(BotAI.OneShotKillState) || BotAI.IsIn(BotAI.RevengeState);
    if (!isChasing || !BotAI.Target() || BotAI.Target()->data->playerId != playerId) return;
    BotAI.Target(nullptr);
    BotAI.ResumeInterruptedOr(BotAI.NormalState);
}

// ---- Bonuses

void BotBehaviour::OnBonusDestroyed(const DestroyedBonus& destroyed) {
    // A bot may have lost its bonus on the way and still be driving to that place. It mustn't wait there for ever.
    const auto isGone = [&](const Ref<BonusItem>& bonus) { return !bonus || bonus->Id() == destroyed.bonusId; };
    if (BotAI.IsIn(BotAI.TakingBonusState) && isGone(BotAI.ClosestBonus)) BotAI.ResumeInterruptedOr(BotAI.NormalState);
    std::erase_if(BotAI.inaccessibleBonuses, isGone);
}
