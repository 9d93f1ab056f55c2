#include "game/vehicles/consumables/EffectRequests.h"

#include <cmath>
#include <tuple>

#include "game/battle/course/BattleController.h"
#include "game/foundation/options/GameData.h"
#include "game/shop/consumables/ConsumableInfo.h"
#include "game/vehicles/base/VehicleController.h"
#include "game/vehicles/consumables/ItemUses.h"

// Its id and its start are the target's to give.
static auto Values(const VehicleEffect& effect) {
    return std::tuple(effect.Type(), effect.ModType(), effect.ModValue(), effect.Duration(), effect.Source());
}

bool IsListed(const VehicleEffect& effect, const ConsumableInfo& consumable) {
    return std::ranges::any_of(consumable.effects, [&](const VehicleEffect& listed) { return Values(listed) == Values(effect); });
}

bool MayRequestEffect(int sender, int targetId, const VehicleEffect& effect) {
    const auto user = BattleController::Vehicle(sender), target = BattleController::Vehicle(targetId);
    const auto consumable = ConsumableInfo::GetInfo(effect.ConsumableId());
    if (!user || !target || user == target || !consumable) return false;

    const auto fits = VehicleController::AreFriends(user, target) ? ConsumableTargetType::Friend : ConsumableTargetType::Enemy;
    return consumable->targetType == fits && IsListed(effect, *consumable);
}

bool MayRequestAgain(int sender, int consumableId) {
    const auto consumable = ConsumableInfo::GetInfo(consumableId);
    return consumable && ItemUses::IsReloaded(sender, *consumable, PeerPace::Effect, 1.0 / double(consumable->effects.size()));
}

double LongestEffect() {
    float longest = 30;  // what a player buys for his next life
    for (const auto& [id, consumable] : GameData::consumableInfos)
        for (const VehicleEffect& effect : consumable->effects) longest = std::max(longest, effect.Duration());
    return longest;
}

// A bot keeps its effects when its master has gone. A value that is no number fails the comparisons.
bool IsPossibleEffect(const VehicleEffect& effect) {
    constexpr double clocksDiffer = 10;
    const auto isModest = [](double value) { return std::abs(value) <= 1'000'000; };
    return effect.Type() <= VehicleEffect::ParameterType::Shield && effect.ModType() <= VehicleEffect::ModifierType::Fixed &&
           isModest(effect.ModValue()) && isModest(effect.Duration()) && isModest(effect.ConsumableId()) &&
           std::isfinite(effect.StartTime()) && effect.EndTime() <= Realtime().Time() + LongestEffect() + clocksDiffer;
}
