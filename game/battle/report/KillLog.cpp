#include "game/battle/report/KillLog.h"

#include <map>

#include "engine/net/RealtimeClient.h"
#include "game/battle/course/BattleController.h"
#include "game/battle/course/BattleEvents.h"
#include "game/battle/report/BattleServer.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/foundation/tools/DT.h"
#include "game/link/profile/ProfileOperations.h"
#include "game/link/requests/HttpManager.h"
#include "game/vehicles/base/VehicleController.h"

namespace {
std::map<int, std::map<int, long long>> damageTo;  // by victim and attacker, since the victim last appeared
// A bonus that a destroyed vehicle has left.
struct Leaving {
    std::string victim, what;
};
std::map<int, Leaving> leavings;  // by the bonus's network id

std::string Name(int player) {
    const auto vehicle = BattleController::Vehicle(player);
    return Format("{0} ({1})", vehicle ? vehicle->data->playerName : "somebody who has left", player);
}

void Forget() {
    damageTo.clear();
    leavings.clear();
}

void OnDamage(const AppliedDamage& hit) {
    if (hit.victimId != BattleController::MyPlayerId() && BattleController::Vehicle(hit.attackerId))
        damageTo[hit.victimId][hit.attackerId] += hit.damage;
}

void OnRespawned(int playerId) {
    damageTo.erase(playerId);
}
}

void KillLog::Begin(const Component& battle) {
    Forget();
    Dispatcher::Subscribe(EventId::NetJoinedRoom, &battle, Forget);  // in another room the players' numbers belong to others
    Dispatcher::Subscribe(EventId::TankDamageApplied, &battle, OnDamage);
    Dispatcher::Subscribe(EventId::TankRespawned, &battle, OnRespawned);
}

void KillLog::Judge(const Ref<VehicleController>& victim, const Ref<VehicleController>& attacker, const std::string& whyNot) {
    const auto me = BattleController::MyVehicle();
    if (!me || victim == me) return;
    auto& damage = damageTo[victim->data->playerId];
    if (attacker == me) damage.try_emplace(me->data->playerId);  // the player's kill is logged even if none of their hits is known
    if (!damage.contains(me->data->playerId)) return;

    const bool isAnothers = attacker && attacker != me && attacker != victim;
    const std::string reason = isAnothers ? Name(attacker->data->playerId) + " destroyed it" : whyNot;
    const char* const pay = ProfileInfo::IsBattleTutorial()                   ? "though lessons pay nothing"
                            : Http::BattleServer::Instance()->IsBattleKnown() ? "and is paid after the battle"
                                                                              : "though a battle without the game server pays nothing";
    const std::string verdict = reason.empty() ? Format("counts as the player's, {0}", pay) : "doesn't count as the player's: " + reason;
    std::string shares;
    for (const auto& [player, amount] : damage) shares += (shares.empty() ? "" : ", ") + Name(player) + " " + std::to_string(amount);
    DT::Log("Kill of {0}: {1}. Damage: {2}", Name(victim->data->playerId), verdict, shares);
}

void KillLog::Leave(int victimId, const std::string& what, int bonusId) {
    const auto damage = damageTo.find(victimId);
    if (damage == damageTo.end() || !damage->second.contains(BattleController::MyPlayerId())) return;
    if (bonusId) leavings[bonusId] = {Name(victimId), what};
    DT::Log("Kill of {0}: left {1}, by a lot that {2} drew", Name(victimId), what, Name(Realtime().MasterNumber()));
}

void KillLog::Take(int bonusId, int takerId) {
    if (const auto left = leavings.extract(bonusId))
        DT::Log("Kill of {0}: {1} took its {2}", left.mapped().victim, Name(takerId), left.mapped().what);
}
