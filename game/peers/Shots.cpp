#include "game/peers/Shots.h"

#include <algorithm>
#include <set>

#include "engine/objects/Frame.h"
#include "engine/objects/Now.h"
#include "game/battle/connection/GameManager.h"
#include "game/battle/course/BattleController.h"
#include "game/battle/course/BattleEvents.h"
#include "game/battle/course/GameDataBattle.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/foundation/events/Refusals.h"
#include "game/link/profile/GameDataProfile.h"
#include "game/link/profile/ProfileOperations.h"
#include "game/options/Game.h"
#include "game/options/GameDataEditions.h"
#include "game/peers/Peer.h"
#include "game/vehicles/base/VehicleController.h"
#include "game/vehicles/consumables/ItemKinds.h"
#include "game/vehicles/shells/Hits.h"
#include "game/vehicles/shells/ShellPoolManager.h"
#include "game/vehicles/tanks/ProjectileTankController.h"

namespace Peers {
using ShellType = GunShellInfo::ShellType;

// Negative damage would heal the victim.
bool Shots::IsPossible(const TakenHit& hit) {
    constexpr int mostDamage = 1'000'000, mostHits = 1000;
    constexpr float farthest = 100'000;
    return hit.victimId > 0 && hit.damage >= 0 && hit.damage <= mostDamage && hit.shellType >= ShellType::Usual &&
           hit.shellType <= ShellType::MachineGun && hit.hits >= 1 && hit.hits <= mostHits && hit.point.Length() < farthest;
}

// ---- Guns and missiles

namespace {
// The most damage that one shot can do, whatever it hits.
double MostDamage(VehicleController& attacker, double attack) {
    using Rules = GameManagerConstants;
    constexpr double rounding = 1;
    const bool isNewcomer = attacker.data->newbie && attacker.id == ProfileInfo::NEWBIE_VEHICLE_ID;
    return rounding + attack * Rules::RANDOM_DAMAGE_RATIO_UPPER_BOUND * std::max(GameData::critDamageRatio, GameData::normDamageRatio) *
                          (isNewcomer ? Rules::NEWBIE_DAMAGE_RATIO : 1);
}

// The damage that it can do with one shot and in one second: what its owner reports, but no more than the catalogue allows. A warplane
// fires missiles as often as it can lock on.
Allowance::Pace PaceOf(VehicleController& attacker, ShellType shellType) {
    const auto most = Strength::MostOf(attacker);
    const bool isGun = shellType == ShellType::Usual;
    const float attack = std::min(most.attack, float(attacker.Attack()));
    const float rocketAttack = std::min(most.rocketAttack, float(attacker.RocketAttack()));
    float perMinute = isGun ? std::min(most.rof, attacker.ROF()) : attacker.GetROF(shellType);
    if (shellType == ShellType::Missile_SACLOS)
        perMinute = std::max(perMinute, Weapon::FIRE_RATE_SECONDS / GameManager::MissileAimingDuration());
    const double ofOne = MostDamage(attacker, isGun ? attack : std::max(attack, rocketAttack));  // for a missile, the larger one is allowed
    return {ofOne, ofOne * perMinute / Weapon::FIRE_RATE_SECONDS};
}

bool IsInRange(VehicleController& attacker, VehicleController& victim, ShellType shellType) {
    const bool isGun = shellType == ShellType::Usual;
    const auto shell = isGun ? attacker.primaryShellInfo : GunShellInfo::GetShellInfoForType(shellType);
    // Both may have moved on since the shot, during a missile's flight and while their states were under way.
    const auto since = float(Realtime().LongestStateWay() + (isGun ? 0 : Peer::missilesFlight));  // seconds
    const float range = std::max(attacker.MaxAimDistance(), ShellPoolManager::RangeOf(shell.shellTemplateName)) +
                        since * (FastestOf(attacker) + FastestOf(victim));
    const float away = Distance(PlaceOf(attacker), PlaceOf(victim));
    return Refusals::Unless(away <= range, "{0} m away, and it reaches {1} m", away, range);
}
}

double Shots::MostDamageASecond(VehicleController& attacker) {
    const auto most = Strength::MostOf(attacker);
    return Peer::tolerance * MostDamage(attacker, std::max(most.attack, most.rocketAttack)) * most.rof / Weapon::FIRE_RATE_SECONDS;
}

// Misses hurt nobody, but they are seen and heard, and a flood of them would keep other devices busy all the time. Delays count twice,
// to be on the safe side. Several shots may come at once, because each life begins with a loaded gun.
bool Shots::TakeFire(VehicleController& attacker) {
    const double perSecond = Peer::tolerance * attacker.limits.rof / Weapon::FIRE_RATE_SECONDS;
    const auto pace = Peer::WithDelays(Peer::WithDelays({.atOnce = 10, .perSecond = perSecond}));
    return Refusals::Unless(Peer::Of(attacker).shots.fired.Take(pace), "its gun fires {0} times a second", perSecond);
}

// Hits that arrive at once are believed, and count as fired one after another. Only a flood is refused: no connection holds up that many.
bool Shots::TakeShot(VehicleController& attacker, ShellType shellType, int damage) {
    constexpr double early = 0.5;   // seconds by which two hits may be closer together than their shots were
    constexpr double least = 0.05;  // even for a hit that does almost nothing: the victim's device shows and answers each
    const auto [ofOne, perSecond] = PaceOf(attacker, shellType);
    const double longest = 2 * Realtime().longestWay + Frame::pictureTime;  // seconds for which hits can be held up, with a margin
    double& hurtsAt = Peer::Of(attacker).shots.hurtsAt[shellType];
    const double loaded = Now::realTime - early - ofOne / perSecond;  // after a pause the gun is loaded, so its next hit hurts at once
    const double then = std::max(hurtsAt, loaded) + std::max(damage / perSecond, least);
    if (!Refusals::Unless(then < Now::realTime + longest, "{0} damage, and it does {1} a second", damage, perSecond)) return false;
    hurtsAt = then;
    return true;
}

void Shots::Land(EventOf<TakenHit> id, const TakenHit& hit) {
    const auto victim = BattleController::Vehicle(hit.victimId), attacker = BattleController::Vehicle(hit.attackerId);
    const double at = attacker && !attacker->IsMine() ? Peer::Of(*attacker).shots.hurtsAt[hit.shellType] : 0;
    if (victim && victim->IsMine() && at > Now::realTime) return Lives::Await(*victim, at, id, hit);
    Dispatcher::Send(id, hit);
}

// If a tank's gun hits instantly, the call that shows the shot to everybody also brings the hit.
static bool ComesWithItsShot(const TakenHit& hit) {
    const auto attacker = BattleController::Vehicle(hit.attackerId);
    return hit.shellType == ShellType::Usual && attacker && dynamic_cast<TankController*>(&*attacker) &&
           !dynamic_cast<ProjectileTankController*>(&*attacker);
}

bool Shots::TakeHit(const TakenHit& hit) {
    const auto victim = BattleController::Vehicle(hit.victimId), attacker = BattleController::Vehicle(hit.attackerId);
    const ShellType shellType = hit.shellType;
    if (!victim) return true;  // it left while the shell flew: nobody is hurt
    if (!Refusals::Unless(attacker && shellType != ShellType::IRCM, "nobody hits with {0}", shellType)) return false;

    if (!Refusals::Unless(Hits::MayHurt(attacker, victim, shellType), "{0} and {1} are friends", hit.attackerId, hit.victimId))
        return false;

    // 1. Mines stay where they are, whatever happens to their owner. The types after Landmine belong to super weapons.
    if (shellType == ShellType::Landmine) return TakeItemsHit(*attacker, *victim, hit);
    if (!IsInRange(*attacker, *victim, shellType)) return false;
    if (shellType > ShellType::Landmine) return TakeItemsHit(*attacker, *victim, hit);

    // 2. A tank only has its gun.
    const bool hasWeapon = shellType == ShellType::Usual || !GameData::IsGame(Game::Tanks);
    if (!Refusals::Unless(hasWeapon, "it fires no {0}", shellType)) return false;
    if (ComesWithItsShot(hit) && !Lives::MayAct(*attacker)) return false;
    if (!TakeShot(*attacker, shellType, hit.damage)) return false;

    // 3. Guided missiles fly round corners. Until the local player's vehicle exists, the others have no layers of their own yet, and
    // block each other's lines of fire like scenery.
    const bool needsLine = shellType == ShellType::Usual && BattleController::MyVehicle();
    if (attacker->IsAvailable() && (!needsLine || Place::HadLineOfFire(*attacker, *victim))) return true;

    // 4. A hit without a line of fire can be honest, too: it was fired before the attacker's end, or this device doesn't know yet where the
    // attacker is, because states get lost. But that is rare, so it is believed only for a small share of the attacker's damage. Otherwise
    // players could pretend to be destroyed, and fire from cover.
    constexpr double share = 0.1;
    const double unseenFor = Peer::gunsFlight + Realtime().LongestStateWay();
    const auto [ofOne, perSecond] = PaceOf(*attacker, shellType);
    // Leaving and rejoining gives no new share, because CountedAs continues the old one.
    Allowance& unseen = Peer::Of(Peer::CountedAs(hit.attackerId)).shots.unseen[shellType];
    return Refusals::Unless(unseen.Take({ofOne + unseenFor * perSecond, share * perSecond}, hit.damage), "there was no line of fire");
}

bool Shots::TakeToldHit(const TakenHit& hit) {
    if (!Refusals::Unless(!ComesWithItsShot(hit), "nobody has seen the shot")) return false;
    const auto victim = BattleController::Vehicle(hit.victimId), attacker = BattleController::Vehicle(hit.attackerId);
    if (!victim || victim->IsMine()) return TakeHit(hit);
    // Mines and super weapons aren't bound to the pace of a gun.
    return !attacker || hit.shellType >= ShellType::Landmine || TakeShot(*attacker, hit.shellType, hit.damage);
}

// ---- Consumables

// An effect on the player's own vehicle may come from an item that players use on each other. Then anybody may have used it, and this
// player needn't have brought it.
static bool IsFromAnybody(Shots::ItemUse use, const ConsumableInfo& item) {
    return use == Shots::ItemUse::EffectOnOwn && item.targetType != ConsumableTargetType::None;
}

// The hangar has only this many places for items to take along.
bool Shots::HasBrought(const ConsumableInfo& item) const {
    const size_t places = item.isSuperWeapon ? GameData::consumablesSuperWeaponInventoryCapacity : GameData::consumablesInventoryCapacity;
    std::set<int> others;
    for (const auto& [used, allowance] : uses) {
        const auto other = ConsumableInfo::GetInfo(used.second);
        if (other && other->id != item.id && other->isSuperWeapon == item.isSuperWeapon && !IsFromAnybody(used.first, *other))
            others.insert(other->id);
    }
    return Refusals::Unless(others.size() < places, "he has used {0} other kinds of items", others.size());
}

// What a player has brought must last for the whole battle, but super weapons are never used up. A player who joins late hears of all
// objects on the map at once, so as many may arrive at once as their owner can have brought.
bool Shots::TakeItem(int player, const ConsumableInfo& item, ItemUse use) {
    Shots& shots = Peer::Of(player).shots;
    const bool isFromAnybody = IsFromAnybody(use, item), isUsedUp = !item.isSuperWeapon && !isFromAnybody;
    if (!isFromAnybody && !shots.HasBrought(item)) return false;

    constexpr double rounding = 0.1;  // of the parts' sum
    const int users = isFromAnybody ? GameData::maxPlayers : 1;
    const size_t parts = use == ItemUse::Object ? 1 : std::max<size_t>(1, item.effects.size());  // each effect is reported separately
    const auto pace =
        Peer::WithDelays({std::max(1, item.maxInBattle) + rounding, isUsedUp ? 0 : Peer::tolerance / std::max(1.f, item.reloadTime)});
    return Refusals::Unless(shots.uses[{use, item.id}].Take(pace, 1.0 / double(users * parts)),
                            isUsedUp ? "he had no more of the item {0}" : "the item {0} can't have been loaded again", item.id);
}

void Shots::NoteItem(int player, const ConsumableInfo& item, Vec3 place) {
    const auto shellType = ItemKindOf(item.templateName).hitsAs;
    if (!shellType) return;
    auto& items = Peer::Of(player).shots.items;
    std::erase_if(items, [](const Item& item) { return Now::realTime > item.over; });
    const double over = *shellType == ShellType::Landmine ? INFINITY : Now::realTime + item.duration + Peer::itemsFlight;
    items.push_back({ConsumableInfo::GetInfo(item.id), *shellType, place, over});
}

static int MostHits(const ConsumableInfo& item) {
    const ItemKind kind = ItemKindOf(item.templateName);
    return kind.mostHits + int(item.duration / kind.shotDelay);
}

// The value that the damage depends on may have fallen since the shot, so the highest possible one counts. Only the machine gun's damage
// also depends on luck and weak spots.
static double MostDamageOf(const ConsumableInfo& item, ShellType shellType, VehicleController& owner, VehicleController& victim) {
    using enum VehicleEffect::ParameterType;
    constexpr double rounding = 1;
    auto& measured = item.powerContext == DamageCalcContext::Target ? victim : owner;
    const VehicleLimits most = VehicleLimits::Of(measured.id);
    const int power = item.Power(item.powerParameter == Attack         ? float(most.attack)
                                 : item.powerParameter == RocketAttack ? float(most.rocketAttack)
                                                                       : measured.GetParameterForCalc(item.powerParameter));
    return rounding + (shellType == MachineGun::SHELL_TYPE ? MostDamage(owner, power) : power);
}

// A mine hurts vehicles that are on it, and its owner's device decides that. If a second of the victim's states was lost, that device has
// seen the victim drive straight on.
static bool IsInRadius(VehicleController& victim, Vec3 mine, float radius) {
    constexpr float lost = 1;  // seconds
    return IsWithin(victim, mine, radius + lost * FastestOf(victim));
}

bool Shots::TakeItemsHit(VehicleController& owner, VehicleController& victim, const TakenHit& hit) {
    for (Item& item : Peer::Of(owner).shots.items) {
        if (item.shellType != hit.shellType || Now::realTime > item.over) continue;
        if (hit.shellType == ShellType::Landmine && !IsInRadius(victim, item.place, item.info->radius)) continue;
        int& before = item.hits[hit.victimId];
        const bool fits =
            before + hit.hits <= MostHits(*item.info) && hit.damage <= hit.hits * MostDamageOf(*item.info, hit.shellType, owner, victim);
        if (!fits) continue;
        before += hit.hits;
        return true;
    }
    return Refusals::Unless(false, "none of his items in use does {0} damage with {1} hits of {2}", hit.damage, hit.hits, hit.shellType);
}
}
