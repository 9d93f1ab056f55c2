#include "game/vehicles/base/Wounds.h"

#include <algorithm>
#include <cmath>
#include <deque>
#include <map>

#include "engine/objects/Now.h"
#include "game/battle/connection/Clanmate.h"
#include "game/battle/connection/Newcomers.h"
#include "game/battle/course/BattleController.h"
#include "game/bots/population/BotDispatcher.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/foundation/events/EventInfo_U.h"
#include "game/foundation/events/PeerPace.h"
#include "game/foundation/events/Refusals.h"
#include "game/foundation/options/Game.h"
#include "game/foundation/options/GameData.h"
#include "game/vehicles/base/Boosts.h"
#include "game/vehicles/base/Reach.h"
#include "game/vehicles/base/VehicleController.h"
#include "game/vehicles/shells/Hits.h"
#include "game/vehicles/weapons/Weapon.h"

namespace {
struct Hit {
    double time = 0, damage = 0;
    float ratio = 1;  // of it that his shields let through, as far as was known here
};
struct Body {
    int told = 0;  // his armour
    std::deque<Hit> unanswered;
    double denied = 0;  // what he should have lost, and didn't
    double mendable = 0;
    double lookedAt = 0;
    int attackerId = 0;  // whose hit was the last
    int judgedFor = 0;   // who has destroyed him, though here alone
    GunShellInfo::ShellType shellType{};

    bool isWhole = false;  // this life was seen from its beginning
    double witnessed = 0;  // damage that others can have done to him in it
    std::map<int, double> hitBy;
    int drops = 0;
};
std::map<int, Body> bodies;  // by player
double watchingSince = 0;

Body& Of(VehicleController& vehicle) {
    constexpr double arrival = 30;  // seconds in which those who were here before become known
    const int player = vehicle.data->playerId;
    const bool isNew = Now::realTime > watchingSince + arrival || std::isfinite(Newcomers::SecondsSince(player));
    const bool isWhole = isNew && vehicle.Armor() >= vehicle.MaxArmor();  // else he has come back with the wounds that he had
    return bodies.try_emplace(player, Body{.told = vehicle.Armor(), .isWhole = isWhole}).first->second;
}

// The oldest first. What they don't use up was done to him by others.
void Answer(Body& his, double lost) {
    const double excused = std::min(his.denied, lost);
    his.denied -= excused;
    lost -= excused;
    while (lost > 0 && !his.unanswered.empty()) {
        Hit& oldest = his.unanswered.front();
        const double answered = std::min(oldest.damage, lost);
        lost -= answered;
        oldest.damage -= answered;
        if (oldest.damage <= 0) his.unanswered.pop_front();
    }
}

// News of a shield may have come after the hit. And who is mended at the same time has as much armour as before.
void Deny(VehicleController& vehicle, Body& his, const Hit& hit) {
    const float ratio = Boosts::LeastDamageRatio(vehicle);
    const double lost = ratio < hit.ratio ? hit.damage * ratio / hit.ratio : hit.damage;
    const double mended = std::min(lost, his.mendable);
    his.mendable -= mended;
    his.denied += lost - mended;
}
}

// A third to spare: he may know of a shield that isn't heard of here yet.
void Wounds::Inflict(VehicleController& victim, int damage, int attackerId, GunShellInfo::ShellType shellType) {
    constexpr double certain = 0.75;
    if (victim.IsMine() || damage <= 0 || !victim.IsAvailable()) return;
    const auto attacker = BattleController::Vehicle(attackerId);
    if (!attacker || !attacker->IsMine()) return;  // his device won't believe it either
    Body& his = Of(victim);
    his.hitBy[attackerId] += damage;
    if (MayBeClanmate(&victim)) return;
    const float ratio = Boosts::LeastDamageRatio(victim);
    his.unanswered.push_back({Now::realTime, certain * damage * ratio, ratio});
    his.attackerId = attackerId;
    his.shellType = shellType;
}

void Wounds::MayMend(VehicleController& vehicle, float armor) {
    constexpr double tolerance = 4 / 3.0;
    Of(vehicle).mendable += tolerance * armor;
}

int Wounds::Believe(VehicleController& vehicle, int told) {
    if (vehicle.IsMine()) return told;
    const int now = std::clamp(told, 0, std::max(vehicle.MaxArmor(), 0));
    if (Of(vehicle).told == 0 && now > 0 && !Of(vehicle).isWhole) LifeBegins(vehicle);  // his armour may come before the call
    Body& his = Of(vehicle);
    const int before = std::exchange(his.told, now);
    if (before > now) Answer(his, before - now);
    if (now > before) {
        const double mended = std::min<double>(now - before, his.mendable);
        his.mendable -= mended;
        his.denied += now - before - mended;
    }
    return now == 0 ? 0 : std::max(1, now - static_cast<int>(his.denied));
}

// Who has little armour left isn't destroyed by one hit that his device didn't believe: only who has denied a whole armour is. Small
// differences are forgotten with time.
void Wounds::Look(VehicleController& vehicle) {
    constexpr double forgottenWithin = 60;  // seconds
    const double answerTime = 2 * std::max(GameData::maxPing, GameData::maxMasterPing) / 1000.0 + 1;
    const auto found = bodies.find(vehicle.data->playerId);
    if (found == bodies.end()) return;
    Body& his = found->second;
    const double since = Now::realTime - std::exchange(his.lookedAt, Now::realTime);
    his.denied = std::max(0.0, his.denied - since * vehicle.MaxArmor() / forgottenWithin);
    if (PeerPace::Silence(vehicle.data->playerId) > 0) return;  // his answers are still on their way
    for (; !his.unanswered.empty() && Now::realTime > his.unanswered.front().time + answerTime; his.unanswered.pop_front())
        Deny(vehicle, his, his.unanswered.front());
    if (!vehicle.IsAvailable() || his.told <= 0 || his.denied < vehicle.MaxArmor()) return;

    const int player = vehicle.data->playerId, attacker = his.attackerId;
    Refusals::Log(player, "Player {0} denies what has hit him, and counts as destroyed", player);
    his.unanswered.clear();
    his.denied = 0;
    his.witnessed = vehicle.MaxArmor();
    his.judgedFor = attacker;
    if (GameData::IsGame(Game::Morkane)) Dispatcher::Send(EventId::HelicopterKilled, EventInfo_IIV(player, attacker, PlaceOf(vehicle)));
    Dispatcher::Send(EventId::TankKilled, EventInfo_III(player, attacker, static_cast<int>(his.shellType)));
}

void Wounds::MasterChanged() {
    for (auto& [player, his] : bodies)
        if (BotDispatcher::IsBotId(player)) his.unanswered.clear();
}

void Wounds::LifeBegins(VehicleController& vehicle) {
    Body& his = Of(vehicle);
    his = {.told = vehicle.MaxArmor(), .lookedAt = Now::realTime, .isWhole = true, .drops = his.drops};
}

// ---- Others' kills

namespace {
// By his word who runs the victim, and at the most that the attacker's gun does: a minute's fire at once, since mines and grenades do more
// than that. Each who tells of it has a count of his own, so nobody uses up what others may tell.
bool CanHaveDone(VehicleController& attacker, VehicleController& victim, double damage) {
    constexpr double tolerance = 4 / 3.0, atOnce = 60;  // seconds
    const auto firepower = attacker.RecentFirepower();
    const int most = std::max(1, Hits::MostDamage(attacker, std::max(firepower.attack, firepower.rocketAttack)));
    const double perSecond = tolerance * firepower.rof / Weapon::FIRE_RATE_SECONDS;
    return PeerPace::Allows(attacker.data->playerId, PeerPace::SeenHit, victim.OwnerId(), {atOnce * perSecond, perSecond}, damage / most);
}
}

// He tells what he has lost, and the other must be able to do it. A master's bots fall to him as fast as to anybody else.
void Wounds::Witness(const EventInfo_U& hit) {
    const auto victim = BattleController::Vehicle(hit[0].As<int>()), attacker = BattleController::Vehicle(hit[2].As<int>());
    const int damage = hit[1].As<int>();
    if (!victim || !attacker || damage <= 0 || victim->IsMine()) return;
    if (!attacker->IsMine() && !CanHaveDone(*attacker, *victim, damage)) return;
    Of(*victim).witnessed += damage;
    if (!attacker->IsMine()) Of(*victim).hitBy[attacker->data->playerId] += damage;
}

// He could else give his friends what others have done.
int Wounds::KillerOf(int victimId, int named) {
    const auto found = bodies.find(victimId);
    if (found == bodies.end() || !found->second.isWhole || named == victimId) return named;
    const auto& hitBy = found->second.hitBy;
    return hitBy.empty() || hitBy.contains(named) ? named
                                                  : std::ranges::max_element(hitBy, {}, [](auto& one) { return one.second; })->first;
}

bool Wounds::NamesAnother(int victimId, int attackerId) {
    const auto his = bodies.find(victimId);
    const int judgedFor = his == bodies.end() ? 0 : std::exchange(his->second.judgedFor, 0);
    return judgedFor != 0 && judgedFor != attackerId;
}

// A player may hide his wounds, so that whoever destroys him gets nothing. A master's bots would only fall over for him.
bool Wounds::IsEarned(VehicleController& victim, VehicleController& attacker) {
    constexpr double leastShare = 0.5;
    Body& his = Of(victim);
    const double witnessed = std::exchange(his.witnessed, 0);
    const bool isEarned = victim.IsMine() || !std::exchange(his.isWhole, true) || witnessed >= leastShare * victim.MaxArmor() ||
                          (!victim.IsBot() && CanHaveDone(attacker, victim, victim.MaxArmor() - witnessed));
    if (isEarned) ++his.drops;
    return isEarned;
}

bool Wounds::HasDropped(int victimId) {
    const auto his = bodies.find(victimId);
    if (his == bodies.end() || his->second.drops == 0) return false;
    --his->second.drops;
    return true;
}

void Wounds::Forget() {
    bodies.clear();
    watchingSince = Now::realTime;
}
