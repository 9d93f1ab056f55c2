#include "game/peers/Strength.h"

#include <algorithm>
#include <tuple>

#include "engine/objects/Now.h"
#include "game/battle/course/BattleController.h"
#include "game/foundation/tools/EnumExtensions.h"
#include "game/peers/Peer.h"
#include "game/vehicles/base/VehicleController.h"
#include "game/vehicles/base/VehicleValue.h"
#include "game/vehicles/consumables/ConsumableInfo.h"

namespace Peers {
namespace {
using Parameter = VehicleEffect::ParameterType;
constexpr double underWay = Peer::missilesFlight;  // seconds until an effect is heard of, and until shots that were fired with it have hit

// What distinguishes one effect from another. Its id and start don't, because the target's device chooses them.
auto Values(const VehicleEffect& effect) {
    return std::tuple(effect.Type(), effect.ModType(), effect.ModValue(), effect.Duration(), effect.Source());
}

bool IsListed(const VehicleEffect& effect, const ConsumableInfo& consumable) {
    return std::ranges::any_of(consumable.effects, [&](const VehicleEffect& listed) { return Values(listed) == Values(effect); });
}

bool IsOf(const VehicleEffect& cause, const VehicleEffect& effect) {
    return effect.Type() == cause.Type() && effect.ModType() == cause.ModType() && effect.ModValue() == cause.ModValue() &&
           effect.Duration() <= cause.Duration();
}

// With the modifier Product, these give a share of the vehicle's whole armour.
bool GivesArmor(const VehicleEffect& effect) {
    return effect.Type() == Parameter::Armor || effect.Type() == Parameter::Regeneration;
}

bool Strengthens(const VehicleEffect& effect) {
    if (effect.ModType() == VehicleEffect::ModifierType::Fixed) return true;  // it replaces the value, perhaps with a larger one
    const bool isFactor = effect.ModType() == VehicleEffect::ModifierType::Product && !GivesArmor(effect);
    const float neutral = isFactor ? 1 : 0;
    return effect.Type() == Parameter::TakenDamageRatio ? effect.ModValue() < neutral : effect.ModValue() > neutral;
}

double LongestEffect() {
    float longest = Strength::longestBonus;
    for (const auto& [id, consumable] : GameData::consumableInfos)
        for (const VehicleEffect& effect : consumable->effects) longest = std::max(longest, effect.Duration());
    return longest;
}
}

// ---- What it can do

// Only the newest effect on a value works, so they don't add up.
Strength::Firepower Strength::MostOf(VehicleController& vehicle) {
    Strength& strength = Peer::Of(vehicle).strength;
    if (!strength.plain) strength.plain = VehicleLimits::Of(vehicle.id, /*isBoosted=*/false);
    std::erase_if(strength.active, [](const Timed& one) { return Now::realTime > one.until; });
    const auto most = [&](Parameter parameter) {
        const auto plain = float(VehicleValue::Of(parameter)->Get(*strength.plain));
        float boosted = plain;
        for (Timed& one : strength.active)
            if (one.effect.Type() == parameter) boosted = std::max(boosted, one.effect.GetAffectedValue(plain, /*inverted=*/false));
        return boosted;
    };
    return {most(Parameter::Attack), most(Parameter::RocketAttack), most(Parameter::RoF)};
}

float Strength::LeastDamageRatio(VehicleController& vehicle) {
    // An effect may have begun before this player joined, so its owner is believed at first.
    if (Peer::SecondsHere() < LongestEffect() + underWay) return vehicle.TakenDamageRatio();
    float least = 1;
    for (Timed& one : Peer::Of(vehicle).strength.active)
        if (one.effect.Type() == Parameter::TakenDamageRatio && Now::realTime < one.until)
            least = std::min(least, one.effect.GetAffectedValue(1, /*inverted=*/false));
    return least;
}

// ---- Effects

VehicleEffect Strength::OfNextLife(BonusType bought) {
    const auto times = [&](float factor, Parameter parameter, IEIcon icon) {
        return VehicleEffect(/*id=*/0, parameter, VehicleEffect::ModifierType::Product, factor, longestBonus, Realtime().Time(), bought,
                             icon, /*consumableId=*/0);
    };
    return bought == BonusType::Attack ? times(1.5f, Parameter::Attack, IEIcon::Bonus_Attack) : times(2, Parameter::RoF, IEIcon::Bonus_ROF);
}

void Strength::Touch(VehicleController& vehicle, const VehicleEffect& effect) {
    if (!vehicle.IsMine()) Peer::Of(vehicle).strength.due.push_back({effect, Now::realTime + underWay});
}

void Strength::Begin(VehicleController& vehicle) {
    for (const BonusType type : {BonusType::Attack, BonusType::Reload}) Touch(vehicle, OfNextLife(type));
}

bool Strength::TakeCause(VehicleController& vehicle, const VehicleEffect& effect) {
    // TakeItem knows that a friend may have used the item.
    if (effect.Source() == BonusType::Consumable) {
        const auto consumable = ConsumableInfo::GetInfo(effect.ConsumableId());
        return consumable && IsListed(effect, *consumable) &&
               Shots::TakeItem(vehicle.data->playerId, *consumable, Shots::ItemUse::EffectOnOwn);
    }
    auto& due = Peer::Of(vehicle).strength.due;
    std::erase_if(due, [](const Timed& one) { return Now::realTime > one.until; });
    const auto cause = std::ranges::find_if(due, [&](const Timed& one) { return IsOf(one.effect, effect); });
    const bool isBonus = effect.ModType() == VehicleEffect::ModifierType::Product && !GivesArmor(effect) &&
                         effect.ModValue() <= VehicleLimits::StrongestBonus(effect.Type());
    // The vehicle may have touched a bonus before this player joined. Effects that give armour must have been seen to begin.
    if (cause == due.end()) return isBonus && Peer::SecondsHere() < underWay;
    due.erase(cause);
    return true;
}

bool Strength::TakeEffect(VehicleController& vehicle, const VehicleEffect& effect) {
    if (vehicle.IsMine() || !Strengthens(effect)) return true;
    if (!TakeCause(vehicle, effect)) return false;
    Peer::Of(vehicle).strength.active.push_back({effect, Now::realTime + effect.Duration() + underWay});
    const bool isShare = effect.ModType() == VehicleEffect::ModifierType::Product;
    const float armor = effect.ModValue() * (isShare ? float(vehicle.MaxArmor()) : 1);
    if (effect.Type() == Parameter::Armor) Lives::Mend(vehicle, armor);
    if (effect.Type() == Parameter::Regeneration) Lives::Mend(vehicle, armor * effect.Duration());
    return true;
}

// The start may be long ago, because a bot keeps its effects when its master leaves. A NaN fails every comparison.
bool Strength::IsPossible(const VehicleEffect& effect) {
    constexpr double clocksDiffer = 10;  // seconds
    const auto isModest = [](double value) { return std::abs(value) <= 1'000'000; };
    return EnumExtensions::IsDefined(effect.Type()) && EnumExtensions::IsDefined(effect.ModType()) && isModest(effect.ModValue()) &&
           isModest(effect.Duration()) && isModest(effect.ConsumableId()) && std::isfinite(effect.StartTime()) &&
           effect.EndTime() <= Realtime().Time() + LongestEffect() + clocksDiffer;
}

bool Strength::MayCause(int sender, int targetId, const VehicleEffect& effect) {
    const auto user = BattleController::Vehicle(sender), target = BattleController::Vehicle(targetId);
    const auto consumable = ConsumableInfo::GetInfo(effect.ConsumableId());
    if (!user || !target || user == target || !consumable) return false;
    const auto fits = VehicleController::AreFriends(user, target) ? ConsumableTargetType::Friend : ConsumableTargetType::Enemy;
    return consumable->targetType == fits && IsListed(effect, *consumable);
}
}
