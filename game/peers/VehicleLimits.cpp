#include "game/peers/VehicleLimits.h"

#include <algorithm>
#include <cmath>

#include "game/link/catalogue/DecalData.h"
#include "game/link/catalogue/GameDataCatalogues.h"
#include "game/link/catalogue/PatternData.h"
#include "game/link/profile/UserVehicle.h"
#include "game/link/profile/VehicleUpgrades.h"
#include "game/options/GameData.h"
#include "game/vehicles/base/VehicleValue.h"
#include "game/vehicles/consumables/ConsumableInfo.h"

namespace {
using Value = VehicleInfo::VehicleParameter;
using Effect = VehicleEffect::ParameterType;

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
}

VehicleLimits::VehicleLimits() {
    for (const VehicleValue& value : VehicleValue::All()) value.Set(*this, INFINITY);
}

float VehicleLimits::StrongestBonus(Effect parameter) {
    const VehicleValue* value = VehicleValue::Of(parameter);
    return value ? value->strongestBonus : 1;
}

VehicleLimits VehicleLimits::Of(int vehicleId, bool isBoosted) {
    const bool isKnown = GameData::vehicleInfos.contains(vehicleId);
    VehicleInfo::Parameters most;
    for (const auto& [id, model] : GameData::vehicleInfos) {
        if (isKnown && id != vehicleId) continue;
        const UserVehicle improved(id, Shared<VehicleUpgrades>::Make(VehicleUpgrades::GetFullModuleUpgrades(id)));
        for (const VehicleValue& value : VehicleValue::FromCatalogue())
            most[value.source] = std::max(most[value.source], MostOf(*model, improved, value.source));
    }
    VehicleLimits limits;
    if (most.empty()) return limits;
    for (const VehicleValue& value : VehicleValue::FromCatalogue())
        value.Set(limits, isBoosted ? Boosted(value.type, most[value.source]) : most[value.source]);
    return limits;
}

void VehicleLimits::Bound(TankData& data) const {
    for (const VehicleValue& value : VehicleValue::FromCatalogue())
        value.Set(data, std::fmin(std::fmax(value.Get(data), 0), value.Get(*this)));  // a NaN becomes 0
    data.armor = std::clamp(data.armor, 0, data.maxArmor);
}
