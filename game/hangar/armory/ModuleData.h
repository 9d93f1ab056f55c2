#pragma once

#include <vector>

#include "game/hangar/armory/VehicleInfo.h"

// A kind of upgrade module. What it costs is the same for all vehicles; what it gives is the vehicle's own.
struct ModuleData : EntityData {
    ModuleData() = default;
    explicit ModuleData(const JsonPrefs& prefs);

    ModuleType type = ModuleType::None;
    VehicleInfo::VehicleParameter primaryParameter = VehicleInfo::VehicleParameter::None;
    VehicleInfo::VehicleParameter secondaryParameter = VehicleInfo::VehicleParameter::None;
    float priceRatio = 0;       // a level costs its price times this, in silver
    std::vector<float> prices;  // by level, from 1

    ShopItemType Type() const override { return ShopItemType::Module; }

    std::optional<int> GetPriceVal(int level) const;  // silver; none for a level without a price: it can't be bought
    std::optional<ProfileInfo::Price> GetPrice(int level) const;
    std::optional<ProfileInfo::Price> GetPriceForNextUpgrade() const;

    // Spare: nothing calls these.
    Json ToDictionary() const;
};
