#pragma once

#include <vector>

#include "game/link/catalogue/VehicleInfo.h"

// A kind of module. All vehicles pay the same for it, but how much it improves them differs.
struct ModuleData : EntityData {
    ModuleData() = default;
    explicit ModuleData(const JsonPrefs& prefs);

    ModuleType type = ModuleType::None;
    VehicleInfo::VehicleParameter primaryParameter = VehicleInfo::VehicleParameter::None;
    VehicleInfo::VehicleParameter secondaryParameter = VehicleInfo::VehicleParameter::None;
    float priceRatio = 0;       // the cost of a level in silver is its price multiplied by this
    std::vector<float> prices;  // for each level, starting with level 1

    ShopItemType Type() const override { return ShopItemType::Module; }

    std::optional<int> GetPriceVal(int level) const;  // in silver; empty if the level has no price and can't be bought
    std::optional<ProfileInfo::Price> GetPrice(int level) const;
    std::optional<ProfileInfo::Price> GetPriceForNextUpgrade() const;

    // Spare: nothing calls these.
    Json ToDictionary() const;
};
