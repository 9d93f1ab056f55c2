#include "game/peers/Credit.h"

#include <algorithm>

#include "game/battle/course/BattleController.h"
#include "game/battle/course/BattleEvents.h"
#include "game/foundation/events/Refusals.h"
#include "game/peers/Peer.h"
#include "game/vehicles/base/VehicleController.h"

void Credit::Begin(VehicleController& vehicle) {
    Credit& his = Peer::Of(vehicle).credit;
    his.hitBy.clear();
    his.isWhole = vehicle.Armor() >= vehicle.MaxArmor();
}

// By the word of who runs the victim, and at the most that the attacker's gun does: a minute's fire at once, since mines and grenades do
// more than that. Each who tells of it has a count of his own, so nobody uses up what others may tell.
bool Credit::TakeDamage(VehicleController& attacker, VehicleController& victim, double damage) {
    constexpr double atOnce = 60;  // seconds
    const double perSecond = Peer::tolerance * Shots::MostDamageASecond(attacker);
    return Peer::Of(attacker).credit.toldToDo[victim.OwnerId()].Take({atOnce * perSecond, perSecond}, damage);
}

void Credit::Hurt(VehicleController& victim, VehicleController& attacker, double damage) {
    Peer::Of(victim).credit.hitBy[attacker.data->playerId] += damage;
}

void Credit::Witness(const AppliedDamage& hit) {
    const auto victim = BattleController::Vehicle(hit.victimId), attacker = BattleController::Vehicle(hit.attackerId);
    if (!victim || !attacker || hit.damage <= 0 || victim->IsMine() || attacker->IsMine()) return;
    if (TakeDamage(*attacker, *victim, hit.damage)) Hurt(*victim, *attacker, hit.damage);
}

// He could else give his friends what others have done.
int Credit::KillerOf(int victimId, int named) {
    const Credit& his = Peer::Of(victimId).credit;
    if (!his.isWhole || named == victimId || his.hitBy.empty() || his.hitBy.contains(named)) return named;
    return std::ranges::max_element(his.hitBy, {}, [](auto& one) { return one.second; })->first;
}

// Others' wounds aren't all seen here, and a player may hide his, so that whoever destroys him gets nothing. Then it counts as far as the
// attacker's gun can have done the rest: a master's bots would else fall over for his friends without end. Who has just come believes the
// first time, since he hasn't seen how it began.
bool Credit::TakeKill(VehicleController& victim, VehicleController& attacker) {
    constexpr double leastShare = 0.5;
    Credit& his = Peer::Of(victim).credit;
    double seen = 0;
    for (const auto& [player, damage] : std::exchange(his.hitBy, {})) seen += damage;
    return !std::exchange(his.isWhole, true) || victim.IsMine() || seen >= leastShare * victim.MaxArmor() ||
           TakeDamage(attacker, victim, victim.MaxArmor() - seen);
}

void Credit::Leave(VehicleController& victim, Vec3 place) {
    Credit& his = Peer::Of(victim).credit;
    his.wreck = place;
    his.wreckReach = ReachOf(victim);
}

bool Credit::TakeLeavings(int victimId, Vec3 place) {
    Credit& his = Peer::Of(victimId).credit;
    const float away = Distance(place, his.wreck);
    if (!Refusals::Unless(away <= his.wreckReach, "{0} m from the wreck of {1}, and {2} m are possible", away, victimId, his.wreckReach))
        return false;
    his.wreckReach = -1;
    return true;
}
