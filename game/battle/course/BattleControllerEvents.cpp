#include "game/battle/bonuses/BonusDispatcher.h"
#include "game/battle/connection/BattleConnectManager.h"
#include "game/battle/course/BattleController.h"
#include "game/battle/course/BattleEvents.h"
#include "game/battle/course/ScoreCounter.h"
#include "game/battle/report/BattleServer.h"
#include "game/battle/report/BattleStatisticsManager.h"
#include "game/battle/report/KillLog.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/foundation/events/Refusals.h"
#include "game/foundation/tools/DT.h"
#include "game/link/profile/ProfileOperations.h"
#include "game/link/requests/HttpManager.h"
#include "game/options/Game.h"
#include "game/options/GameDataEditions.h"
#include "game/peers/Peer.h"
#include "game/vehicles/base/VehicleController.h"
#include "game/vehicles/base/VehicleDamage.h"
#include "game/vehicles/consumables/EventInfo_IE.h"

// Kills, deaths, respawns and effects. Each device acts for the vehicles that it owns: the player's and, on the master, the bots.

// ---- Kills and deaths

// The victim is destroyed in any case. If the attacker has left meanwhile, nobody gets the credit.
void BattleController::OnVehicleKilled(EventId, EventInfo* info) {
    const auto kill = Kill::Of(info);
    const auto victim = Vehicle(kill ? kill->victimId : 0), attacker = Vehicle(kill ? kill->attackerId : 0);
    if (!victim) return;

    // A death counts once, for all listeners. Whether the victim is out of play doesn't show that it has been counted, because the victim's
    // states can overtake this event.
    if (!victim->damage->NoteKill()) return info->CancelForNextPriority();
    victim->Explode();
    if (!GameData::IsGame(helicopters)) return CountKill(victim, attacker);
    if (victim == myVehicle) Dispatcher::Send(EventId::DeathAnimationDone);  // in other editions the wreck sends it
}

// Helicopters fall for a while before they explode; kill and death count when the fall begins. The victim may already be out of play: its
// states can overtake this event.
void BattleController::OnHelicopterKilled(const HelicopterKill& kill) {
    const auto victim = Vehicle(kill.victimId), attacker = Vehicle(kill.attackerId);
    if (!victim) return;
    CountKill(victim, attacker);
    if (victim != myVehicle || attacker) return;
    lastOffender = kill.attackerId;  // CountDeath only does this for attackers who are still here
    DT::LogError("Attacker {0} not found in all helicopters.", kill.attackerId);
}

void BattleController::CountDeath(const Ref<VehicleController>& victim, const Ref<VehicleController>& attacker) {
    ScoreCounter::DeathInto(victim, 1);
    if (victim->IsBot() || !attacker) return;
    lastOffender = attacker->data->playerId;
    Http::BattleServer::Instance()->Death(attacker->data->profileId);
}

// Whether the attacker gets credit for this kill, which is given only once. A kill that the other devices won't count doesn't count here
// either. Otherwise the attacker's row in the table would differ.
static bool TakeKillCredit(const Ref<VehicleController>& victim, const Ref<VehicleController>& attacker) {
    std::string whyNot;
    if (!attacker)
        whyNot = "who destroyed it has left";
    else if (victim == attacker)
        whyNot = "it destroyed itself";
    else if (VehicleController::AreFriends(victim, attacker))
        whyNot = "it is a friend";
    else if (!Peers::Credit::TakeKill(*victim, *attacker))
        whyNot = Refusals::Why();
    KillLog::Judge(victim, attacker, whyNot);
    return whyNot.empty();
}

// The victim's owner counts the death, the attacker's owner the kill, and all others only note that it was earned. Helicopters differ in
// two ways: one that brought itself down has no death counted, and a kill without experience is reported, but not shown in the table.
void BattleController::CountKill(const Ref<VehicleController>& victim, const Ref<VehicleController>& attacker) {
    const bool isHelicopter = GameData::IsGame(helicopters);
    if (victim == myVehicle) BattleStatisticsManager::EndKillsInARow();
    if (victim->IsMine() && !(isHelicopter && attacker == victim)) CountDeath(victim, attacker);

    if (!TakeKillCredit(victim, attacker)) return;
    const int experience = BonusDispatcher::ExperienceBonusAmount(victim, attacker, /*instant=*/true);
    ScoreCounter::WitnessKill(attacker, experience);
    if (!attacker->IsMine()) return;
    if (!attacker->IsBot()) Http::BattleServer::Instance()->Kill(victim->data->profileId, experience);
    if (isHelicopter && experience == 0) return;
    ScoreCounter::KillInto(attacker, 1);
    ScoreCounter::ScoreInto(attacker, experience);
    if (attacker->IsBot()) return;

    if (!ProfileInfo::IsBattleTutorial()) CelebrateKill(victim);
    Dispatcher::Send(EventId::ExperienceAcquired, EventInfo_I(experience));
}

void BattleController::CelebrateKill(const Ref<VehicleController>& victim) {
    if (victim->data->playerId == lastOffender) Dispatcher::Send(EventId::RevengeDone, AboutPlayer{std::exchange(lastOffender, 0)});
    Dispatcher::Send(EventId::KillCounted, AboutPlayer{victim->data->playerId});
}

// ---- Back to life

void BattleController::AfterCountdown() {
    if (myVehicle && !myVehicle->IsAvailable()) myVehicle->MakeRespawn(/*restoreLife=*/true);
}

void BattleController::RememberBonus(BonusType type, int price) {
    afterRespawnBonuses.push({type, price});
}

void BattleController::OnVehicleRespawned(int playerId) {
    if (playerId != myPlayerId) return;
    for (; !afterRespawnBonuses.empty(); afterRespawnBonuses.pop())
        myVehicle->ApplyEffect(Peers::Strength::OfNextLife(afterRespawnBonuses.front().type));
}

void BattleController::OnTankLeftTheGame(int playerId) {
    if (!allVehicles.contains(playerId)) return;
    const auto vehicle = Vehicle(playerId);
    ForgetPlayerData(playerId);
    if (vehicle) vehicle->Explode();
    if (Realtime().CurrentRoom()) Dispatcher::Send(EventId::StatisticsChanged);
}

// That player's battle is over. All players have their own time, which they can prolong.
void BattleController::VehicleOutOfTime(int playerId) {
    if (const auto vehicle = Vehicle(playerId)) vehicle->IsAvailable(false);
}

// ---- Bonuses

void BattleController::OnItemTaken(const TakenItem& taken) {
    const auto type = taken.type;
    if (const auto taker = Vehicle(taken.takerId)) return taker->TakeBonus(type, taken.amount);
    DT::LogWarning("Got network event TakeBonus with type '{0}' but vehicle not registered. Maybe still initializing!", type);
}

// ---- Effects: a vehicle's owner decides on them, and tells everybody

// No shell has an effect so far, so nothing sends this event.
void BattleController::OnShellEffect(const EventInfo_IE& hit) {
    if (hit.playerId == myPlayerId && myVehicle) myVehicle->ApplyEffect(hit.effect);
}

// Sent to the vehicle's owner; on any other device ApplyEffect does nothing.
void BattleController::OnVehicleEffectRequest(const EventInfo_IE& request) {
    if (const auto vehicle = Vehicle(request.playerId)) vehicle->ApplyEffect(request.effect);
}

void BattleController::OnVehicleEffectApplied(const EventInfo_IE& applied) {
    if (const auto vehicle = Vehicle(applied.playerId)) vehicle->FixateEffect(applied.effect);
}

void BattleController::OnVehicleEffectCancelled(const PlayerAction& cancelled) {
    if (const auto vehicle = Vehicle(cancelled.playerId)) vehicle->TakeEffectAway(cancelled.id);
}
