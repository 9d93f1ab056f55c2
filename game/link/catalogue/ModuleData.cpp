#include "game/link/catalogue/ModuleData.h"

#include <cstdio>

#include "game/foundation/tools/HelpTools.h"
#include "game/link/profile/ProfileOperations.h"
#include "game/link/profile/VehicleUpgrades.h"
#include "game/link/requests/JsonPrefs.h"

ModuleData::ModuleData(const JsonPrefs& prefs) : EntityData(prefs) {
    using Parameter = VehicleInfo::VehicleParameter;
    constexpr HelpTools::EnumParsing how{.showWarning = true, .ignoreCase = true};
    HelpTools::TryParseToEnum(prefs.ValueString("type"), type, ModuleType::None, how);
    HelpTools::TryParseToEnum(prefs.ValueString("primaryParameter"), primaryParameter, Parameter::None, how);
    HelpTools::TryParseToEnum(prefs.ValueString("secondaryParameter"), secondaryParameter, Parameter::None, how);
    prefs.Read("priceRatio", priceRatio);
    for (const Json& one : prefs.ValueObjectList("prices")) prices.push_back(FromJson<float>(one).value_or(0.f));
}

std::optional<int> ModuleData::GetPriceVal(int level) const {
    if (level < 1 || level > int(prices.size())) return {};
    const int silver = int(prices[level - 1] * priceRatio);
    return silver > 0 ? std::optional(silver) : std::nullopt;  // a missing price or ratio reads as 0
}

std::optional<ProfileInfo::Price> ModuleData::GetPrice(int level) const {
    const auto silver = GetPriceVal(level);
    return silver ? std::optional(ProfileInfo::Price::Silver(*silver)) : std::nullopt;
}

std::optional<ProfileInfo::Price> ModuleData::GetPriceForNextUpgrade() const {
    const auto upgrades = ProfileInfo::InstalledVehicleUpgrades();
    if (!upgrades) return {};
    return GetPrice(upgrades->GetModuleLevel(type) + 1);
}

Json ModuleData::ToDictionary() const {
    char ratio[64];
    std::snprintf(ratio, sizeof ratio, "%.2f", priceRatio);
    return {{"type", ::ToString(type)},
            {"primaryParameter", ::ToString(primaryParameter)},
            {"secondaryParameter", ::ToString(secondaryParameter)},
            {"priceRatio", ratio},
            {"prices", prices}};
}
