#include "game/peers/VehicleLimits.h"

#include <algorithm>

#include "game/battle/course/TankDataOf.h"
#include "game/hangar/armory/UserVehicle.h"
#include "game/hangar/armory/VehicleUpgrades.h"
#include "game/hangar/looks/DecalData.h"
#include "game/hangar/looks/PatternData.h"
#include "game/options/GameData.h"
#include "game/shop/consumables/ConsumableInfo.h"

namespace {
using Value = VehicleInfo::VehicleParameter;
using Effect = VehicleEffect::ParameterType;

constexpr std::pair<Value, Effect> effectsOn[] = {
    {Value::Armor, Effect::MaxArmor}, {Value::Damage, Effect::Attack}, {Value::RocketDamage, Effect::RocketAttack},
    {Value::Speed, Effect::Speed},    {Value::RoF, Effect::RoF},       {Value::IRCMRoF, Effect::IRCMRoF}};

template <class Catalogue>
float BestGain(const Catalogue& looks, Value parameter) {
    float best = 0;
    for (const auto& [id, look] : looks)
        if (const auto gain = look->parameters.find(parameter); gain != look->parameters.end()) best = std::max(best, gain->second);
    return best;
}

float MostOf(const VehicleInfo& model, const UserVehicle& improved, Value parameter) {
    const auto in = [parameter](const VehicleInfo::Parameters& values) {
        const auto found = values.find(parameter);
        return found == values.end() ? 0 : found->second;
    };
    const float looks = BestGain(GameData::patternInfos, parameter) + BestGain(GameData::decalInfos, parameter);
    return in(improved.parameters) + looks * in(model.baseParams);
}

// Bonuses and consumables never act together on one value: the newer effect ends the older.
float Boosted(Effect parameter, float value) {
    float most = value * VehicleLimits::StrongestBonus(parameter);
    for (const auto& [id, consumable] : GameData::consumableInfos)
        for (VehicleEffect effect : consumable->effects)
            if (effect.Type() == parameter) most = std::max(most, effect.GetAffectedValue(value, /*inverted=*/false));
    return most;
}

// A NaN becomes 0.
template <class T>
T Within(T value, T most) {
    return value > 0 ? std::min(value, most) : T{};
}
}

float VehicleLimits::StrongestBonus(Effect parameter) {
    return parameter == Effect::Attack ? 2.5f : parameter == Effect::RoF ? 2 : parameter == Effect::Speed ? 1.4f : 1;
}

VehicleLimits VehicleLimits::Of(int vehicleId, bool isBoosted) {
    const bool isKnown = GameData::vehicleInfos.contains(vehicleId);
    VehicleInfo::Parameters most;
    for (const auto& [id, model] : GameData::vehicleInfos) {
        if (isKnown && id != vehicleId) continue;
        const UserVehicle improved(id, Shared<VehicleUpgrades>::Make(VehicleUpgrades::GetFullModuleUpgrades(id)));
        for (const auto& [parameter, effect] : effectsOn) most[parameter] = std::max(most[parameter], MostOf(*model, improved, parameter));
    }
    if (most.empty()) return {};
    if (isBoosted)
        for (const auto& [parameter, effect] : effectsOn) most[parameter] = Boosted(effect, most[parameter]);
    const TankData data = TankDataOf(most);
    return {data.maxArmor, data.attack, data.rocketAttack, data.speed, data.rof, data.ircmRof};
}

void VehicleLimits::Bound(TankData& data) const {
    data.maxArmor = Within(data.maxArmor, maxArmor);
    data.armor = Within(data.armor, data.maxArmor);
    data.attack = Within(data.attack, attack);
    data.rocketAttack = Within(data.rocketAttack, rocketAttack);
    data.speed = Within(data.speed, speed);
    data.rof = Within(data.rof, rof);
    data.ircmRof = Within(data.ircmRof, ircmRof);
}
