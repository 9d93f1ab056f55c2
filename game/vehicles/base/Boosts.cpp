/*
 * Keeps, for each player, the boosts that other devices claim for their vehicles, and limits by
 * them what those vehicles can do. Touched and CameBack enter causes in `due`. MayBegin checks a
 * claimed effect against these or the catalogue and enters what passes in `active`, from which
 * Bound and LeastDamageRatio take the strongest value possible. Entries lapse by Now::realTime.
 * Forget empties everything and restarts the time in which told values pass unchanged.
 */
#include "game/vehicles/base/Boosts.h"

#include <algorithm>
#include <cmath>

#include "engine/objects/Now.h"
#include "game/foundation/events/PeerPace.h"
#include "game/foundation/events/Refusals.h"
#include "game/foundation/options/GameData.h"
#include "game/shop/consumables/ConsumableInfo.h"
#include "game/vehicles/base/Wounds.h"
#include "game/vehicles/consumables/EffectRequests.h"

namespace {
using Parameter = VehicleEffect::ParameterType;
constexpr double underWay = 10;  // seconds in which its news comes, and what was fired with it hits

struct Timed {
    VehicleEffect effect;
    double until = 0;
};
struct Boosted {
    VehicleLimits plain;
    std::vector<Timed> due, active;
};
std::map<int, Boosted> vehicles;  // by player
double watchingSince = 0;

// The plain limits are worked out once, at a player's first mention. The reference stays good
// while others are added, since a std::map doesn't move its elements.
Boosted& Of(VehicleController& vehicle) {
    const auto known = vehicles.find(vehicle.data->playerId);
    if (known != vehicles.end()) return known->second;
    return vehicles[vehicle.data->playerId] = {.plain = LimitsWithoutBoosts(vehicle.id)};
}

bool Strengthens(const VehicleEffect& effect) {
    if (effect.ModType() == VehicleEffect::ModifierType::Fixed) return true;
    const float neutral = effect.ModType() == VehicleEffect::ModifierType::Product && effect.Type() != Parameter::Armor ? 1 : 0;
    return effect.Type() == Parameter::TakenDamageRatio ? effect.ModValue() < neutral : effect.ModValue() > neutral;
}

// The order matters: `a` is what he claims and `b` what is due, so a claim may be shorter than its
// cause, but not longer.
bool IsSame(const VehicleEffect& a, const VehicleEffect& b) {
    return a.Type() == b.Type() && a.ModType() == b.ModType() && a.ModValue() == b.ModValue() && a.Duration() <= b.Duration();
}

void ForgetOld(std::vector<Timed>& effects) {
    std::erase_if(effects, [](const Timed& one) { return Now::realTime > one.until; });
}

// A use costs 1 in all, split over its effects and, unless targetType is None, over the most
// players there can be. With None, two effects and a reloadTime of 40, each effect costs 0.5, and
// 1/30 comes back a second. Lag and his silence raise what he may use at once, because delayed
// claims arrive together.
bool IsReloaded(int player, const ConsumableInfo& consumable) {
    constexpr double tolerance = 4 / 3.0, lag = 1;
    const double perSecond = tolerance / std::max(1.f, consumable.reloadTime), late = lag + PeerPace::Silence(player);
    const int users = consumable.targetType == ConsumableTargetType::None ? 1 : GameData::maxPlayers;
    return PeerPace::Allows(player, PeerPace::Boost, consumable.id, {1 + late * perSecond, perSecond},
                            1.0 / (users * static_cast<double>(consumable.effects.size())));
}

// The catalogue is asked first, so an effect that the item doesn't list uses up none of its
// allowance. Any other effect takes one matching entry out of `due`: two equal bonuses allow two
// effects, not a third.
bool HasCause(VehicleController& vehicle, Boosted& its, const VehicleEffect& effect) {
    if (effect.Source() == BonusType::Consumable) {
        const auto consumable = ConsumableInfo::GetInfo(effect.ConsumableId());
        return Refusals::Unless(consumable && IsListed(effect, *consumable), "the item {0} does no such thing", effect.ConsumableId()) &&
               IsReloaded(vehicle.data->playerId, *consumable);
    }
    ForgetOld(its.due);
    const auto due = std::ranges::find_if(its.due, [&](const Timed& one) { return IsSame(effect, one.effect); });
    if (!Refusals::Unless(due != its.due.end(), "nothing has given him {0} {1}", effect.Type(), effect.ModValue())) return false;
    its.due.erase(due);
    return true;
}

// Who has come into the battle lately doesn't know what the others have got before.
bool KnowsAll() {
    return Now::realTime > watchingSince + LongestEffect() + underWay;
}

// Boosts aren't added up. Each is applied to the plain value alone and the greatest wins: if two
// give 150 and 120, the result is 151.
float Most(Boosted& its, Parameter parameter, float plain) {
    constexpr float rounding = 1;
    float most = plain;
    for (Timed& one : its.active)
        if (one.effect.Type() == parameter) most = std::max(most, one.effect.GetAffectedValue(plain, false));
    return most + rounding;
}
}

VehicleEffect Boosts::OfNextLife(BonusType bought) {
    using enum VehicleEffect::ModifierType;
    constexpr float duration = 30;
    if (bought == BonusType::Attack)
        return {0, Parameter::Attack, Product, 1.5f, duration, Realtime().Time(), bought, IEIcon::Bonus_Attack, 0};
    return {0, Parameter::RoF, Product, 2, duration, Realtime().Time(), bought, IEIcon::Bonus_ROF, 0};
}

void Boosts::Touched(VehicleController& vehicle, const VehicleEffect& effect) {
    if (!vehicle.IsMine()) Of(vehicle).due.push_back({effect, Now::realTime + underWay});
}

// The call doesn't tell which was bought, so both become due, and lapse after `underWay` if he
// doesn't claim them.
void Boosts::CameBack(VehicleController& vehicle) {
    for (const BonusType type : {BonusType::Attack, BonusType::Reload}) Touched(vehicle, OfNextLife(type));
}

bool Boosts::MayBegin(VehicleController& vehicle, const VehicleEffect& effect) {
    if (vehicle.IsMine() || !Strengthens(effect)) return true;
    Boosted& its = Of(vehicle);
    if (!HasCause(vehicle, its, effect)) return false;
    ForgetOld(its.active);
    // An effect of 30 s counts for 40, so that what was fired at its end is still judged with it.
    its.active.push_back({effect, Now::realTime + effect.Duration() + underWay});
    // Healing has to be announced to Wounds as an amount: 0.25 of a MaxArmor of 400 is 100, and a
    // regeneration of 5 over 10 s is 50.
    if (effect.Type() == Parameter::Armor) Wounds::MayMend(vehicle, effect.ModValue() * static_cast<float>(vehicle.MaxArmor()));
    if (effect.Type() == Parameter::Regeneration) Wounds::MayMend(vehicle, effect.ModValue() * effect.Duration());
    return true;
}

VehicleController::Firepower Boosts::Bound(VehicleController& vehicle, VehicleController::Firepower told) {
    if (!KnowsAll()) return told;
    Boosted& its = Of(vehicle);
    ForgetOld(its.active);
    const auto most = [&](Parameter parameter, float plain) { return Most(its, parameter, plain); };
    // If the told rate of fire is NaN, fmin returns the limit.
    return {static_cast<int>(std::fmin(told.attack, most(Parameter::Attack, its.plain.attack))),
            static_cast<int>(std::fmin(told.rocketAttack, most(Parameter::RocketAttack, its.plain.rocketAttack))),
            std::fmin(told.rof, most(Parameter::RoF, its.plain.rof))};
}

float Boosts::LeastDamageRatio(VehicleController& vehicle) {
    if (!KnowsAll()) return vehicle.TakenDamageRatio();
    float least = 1;
    // Nothing is removed here, so lapsed entries have to be skipped by their time.
    for (Timed& one : Of(vehicle).active)
        if (one.effect.Type() == Parameter::TakenDamageRatio && Now::realTime < one.until)
            least = std::min(least, one.effect.GetAffectedValue(1, false));
    return least;
}

void Boosts::Forget() {
    vehicles.clear();
    watchingSince = Now::realTime;
}
