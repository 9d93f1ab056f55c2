#include "game/peers/Credit.h"

#include <algorithm>
#include <cmath>

#include "game/battle/course/BattleController.h"
#include "game/battle/course/BattleEvents.h"
#include "game/foundation/events/Refusals.h"
#include "game/peers/Peer.h"
#include "game/vehicles/base/VehicleController.h"

namespace Peers {
void Credit::Begin(VehicleController& vehicle) {
    Credit& credit = Peer::Of(vehicle).credit;
    credit.hitBy.clear();
    credit.isTaken = false;
    credit.isWhole = vehicle.Armor() >= vehicle.MaxArmor();
}

// Boris's device reports what Anna has done to him. It is believed for up to a minute of her gun's fire at once, because mines and grenades
// do more damage than the gun. What a master reports about fights among its own bots is believed for half of that, because nothing in it
// comes late from other devices.
// Everybody who reports on Anna has a separate allowance, so nobody uses up what others may report. Players who leave and rejoin
// don't get a new one.
bool Credit::TakeDamage(VehicleController& attacker, VehicleController& victim, double damage) {
    const double atOnce = attacker.OwnerId() == victim.OwnerId() ? 30 : 60;  // seconds
    const double perSecond = Shots::MostDamageASecond(attacker);
    return Peer::Of(attacker).credit.reported[Peer::CountedAs(victim.OwnerId())].Take({atOnce * perSecond, perSecond}, damage);
}

void Credit::Hurt(VehicleController& victim, VehicleController& attacker, double damage) {
    Credit& credit = Peer::Of(victim).credit;
    if (!credit.isTaken) credit.hitBy[attacker.data->playerId] += damage;
}

// The victim may name any of its attackers as its destroyer, so each of them gets an entry. Damage isn't added for this device's own
// vehicles (Hurt counts it), nor for attackers who left while their shot was in flight.
void Credit::Witness(const AppliedDamage& hit) {
    const auto victim = BattleController::Vehicle(hit.victimId), attacker = BattleController::Vehicle(hit.attackerId);
    if (!victim || hit.damage <= 0 || victim->IsMine() || Peer::Of(*victim).credit.isTaken) return;
    double& done = Peer::Of(*victim).credit.hitBy[hit.attackerId];
    if (attacker && !attacker->IsMine() && TakeDamage(*attacker, *victim, hit.damage)) done += hit.damage;
}

// If only others were seen to hit the victim, the destroyer that it names isn't believed. Otherwise players could credit a friend with
// the work of others.
int Credit::KillerOf(int victimId, int named) {
    const Credit& credit = Peer::Of(victimId).credit;
    if (!credit.isWhole || named == victimId || credit.hitBy.empty() || credit.hitBy.contains(named)) return named;
    return std::ranges::max_element(credit.hitBy, {}, [](auto& one) { return one.second; })->first;
}

// Some of the damage may not have been seen: this device doesn't hear of every hit on others, and players may hide theirs so that whoever
// destroys them gets nothing. The kill is earned all the same if the attacker's gun can have done the rest. Without that limit, a master's
// bots could overturn without end for the master's friends.
// A player who has just joined hasn't seen the present lives from their beginning. So the first kill of each vehicle counts without proof.
bool Credit::TakeKill(VehicleController& victim, VehicleController& attacker) {
    Credit& credit = Peer::Of(victim).credit;
    double seen = 0;
    credit.isTaken = true;
    for (const auto& [player, damage] : std::exchange(credit.hitBy, {})) seen += damage;
    const double unseen = std::max(0.0, victim.MaxArmor() - seen);
    return Refusals::Unless(!std::exchange(credit.isWhole, true) || victim.IsMine() || TakeDamage(attacker, victim, unseen),
                            "nobody was seen to do {0} of the damage, which is more than its gun can have done", std::llround(unseen));
}

// A master with a slow connection may announce a wreck's bonus after the vehicle was destroyed again, so several are remembered.
void Credit::Leave(VehicleController& victim, Vec3 place) {
    constexpr size_t most = 8;
    auto& wrecks = Peer::Of(victim).credit.wrecks;
    wrecks.push_front({place, float(Realtime().LongestStateWay()) * FastestOf(victim)});
    if (wrecks.size() > most) wrecks.pop_back();
}

// The news that the vehicle was destroyed may have come late, when it was already shown elsewhere. So the newest wreck may also be where
// the vehicle was lately.
bool Credit::TakeLeavings(int victimId, Vec3 place) {
    auto& wrecks = Peer::Of(victimId).credit.wrecks;
    auto wreck = std::ranges::find_if(wrecks, [&](const Wreck& one) { return Distance(place, one.place) <= one.reach; });
    const auto victim = BattleController::Vehicle(victimId);
    if (wreck == wrecks.end() && victim && !wrecks.empty() && IsWithin(*victim, place, wrecks.front().reach)) wreck = wrecks.begin();
    if (wreck == wrecks.end())
        return Refusals::Unless(false, "{0} wrecks of {1}, and the newest {2} m away", wrecks.size(), victimId,
                                wrecks.empty() ? 0 : Distance(place, wrecks.front().place));
    wrecks.erase(wreck);
    return true;
}
}
