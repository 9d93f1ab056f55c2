#include "game/peers/Credit.h"

#include <algorithm>
#include <cmath>

#include "game/battle/course/BattleController.h"
#include "game/battle/course/BattleEvents.h"
#include "game/foundation/events/Refusals.h"
#include "game/peers/Peer.h"
#include "game/vehicles/base/VehicleController.h"

void Credit::Begin(VehicleController& vehicle) {
    Credit& credit = Peer::Of(vehicle).credit;
    credit.hitBy.clear();
    credit.isTaken = false;
    credit.isWhole = vehicle.Armor() >= vehicle.MaxArmor();
}

// Boris's device tells what Anna has done to him. It is believed up to a minute of her gun's fire at once, since mines and grenades do more
// than the gun. What a master tells of his own bots and their fights is believed up to half of that: nothing comes late from others. Each
// who tells of Anna has a count of his own, so nobody uses up what others may tell. Whoever leaves and comes again doesn't get a new one.
bool Credit::TakeDamage(VehicleController& attacker, VehicleController& victim, double damage) {
    const double atOnce = attacker.OwnerId() == victim.OwnerId() ? 30 : 60;  // seconds
    const double perSecond = Shots::MostDamageASecond(attacker);
    return Peer::Of(attacker).credit.toldToDo[Peer::CountedAs(victim.OwnerId())].Take({atOnce * perSecond, perSecond}, damage);
}

void Credit::Hurt(VehicleController& victim, VehicleController& attacker, double damage) {
    Credit& credit = Peer::Of(victim).credit;
    if (!credit.isTaken) credit.hitBy[attacker.data->playerId] += damage;
}

// Whoever the victim says has hit him he may name as his destroyer, so each gets an entry. Nothing is added to it for this device's
// own vehicles, whose damage Hurt counts, nor for who has left while his shot flew.
void Credit::Witness(const AppliedDamage& hit) {
    const auto victim = BattleController::Vehicle(hit.victimId), attacker = BattleController::Vehicle(hit.attackerId);
    if (!victim || hit.damage <= 0 || victim->IsMine() || Peer::Of(*victim).credit.isTaken) return;
    double& done = Peer::Of(*victim).credit.hitBy[hit.attackerId];
    if (attacker && !attacker->IsMine() && TakeDamage(*attacker, *victim, hit.damage)) done += hit.damage;
}

// If only others were seen to hit the victim, the destroyer whom it names isn't believed: nobody can credit a friend with their work.
int Credit::KillerOf(int victimId, int named) {
    const Credit& credit = Peer::Of(victimId).credit;
    if (!credit.isWhole || named == victimId || credit.hitBy.empty() || credit.hitBy.contains(named)) return named;
    return std::ranges::max_element(credit.hitBy, {}, [](auto& one) { return one.second; })->first;
}

// Of a whole armour some damage may be unseen: others' wounds aren't all told here, and a player may hide his, so that whoever destroys him
// gets nothing. The kill is earned all the same if the attacker's gun can have done the rest; without that bound a master's bots could fall
// over for his friends without end. Who has just come believes a victim's first end, since he hasn't seen that life from its beginning.
bool Credit::TakeKill(VehicleController& victim, VehicleController& attacker) {
    Credit& credit = Peer::Of(victim).credit;
    double seen = 0;
    credit.isTaken = true;
    for (const auto& [player, damage] : std::exchange(credit.hitBy, {})) seen += damage;
    const double unseen = std::max(0.0, victim.MaxArmor() - seen);
    return Refusals::Unless(!std::exchange(credit.isWhole, true) || victim.IsMine() || TakeDamage(attacker, victim, unseen),
                            "nobody was seen to do {0} of the damage, which is more than its gun can have done", std::llround(unseen));
}

// A master on a slow line may announce a wreck's bonus when the vehicle has been destroyed again. So some are remembered.
void Credit::Leave(VehicleController& victim, Vec3 place) {
    constexpr size_t most = 8;
    auto& wrecks = Peer::Of(victim).credit.wrecks;
    wrecks.push_front({place, static_cast<float>(Realtime().LongestStateWay()) * FastestOf(victim)});
    if (wrecks.size() > most) wrecks.pop_back();
}

// The news of its end may have come late, when it was shown elsewhere already. So the newest wreck may also be where it was lately.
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
