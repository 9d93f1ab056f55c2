/*
 * Calculates a vehicle's parameters in layers: the catalogue's base values, then the gains of the
 * five modules, then those of the camouflage and the decal. GetRealParameters builds the layers
 * and can leave some out, which the two preview methods use to put another module level or bodykit
 * in place of the current one. Every calculation works on a copy, so neither the catalogue's base
 * values nor the stored `parameters` change with a preview.
 */
#include "game/link/profile/UserVehicle.h"

#include "game/foundation/tools/CollectionExtensions.h"
#include "game/foundation/tools/DT.h"
#include "game/link/catalogue/DecalData.h"
#include "game/link/catalogue/GameDataCatalogues.h"
#include "game/link/catalogue/ModuleData.h"
#include "game/link/catalogue/PatternData.h"
#include "game/link/profile/VehicleUpgrades.h"

// GetRealParameters reads Id and Upgrades, so both must be declared before `parameters`: members
// are initialized in the order of their declaration.
UserVehicle::UserVehicle(int id, Shared<VehicleUpgrades> upgrades)
    : Id(id), Upgrades(upgrades ? std::move(upgrades) : Shared<VehicleUpgrades>::Make(id)), parameters(GetRealParameters()) {}

Shared<VehicleInfo> UserVehicle::Info() const {
    return CollectionExtensions::GetValueOrDefault(GameData::vehicleInfos, Id);
}

// A parameter that neither the model nor its upgrades mention counts as 0.
float UserVehicle::Parameter(VehicleInfo::VehicleParameter parameter) const {
    const auto found = parameters.find(parameter);
    return found == parameters.end() ? 0 : found->second;
}

int UserVehicle::GetModuleLevel(ModuleType type) const {
    return Upgrades->GetModuleLevel(type);
}

UserVehicle::Parameters UserVehicle::GetRealParameters(bool ignoreCamo, bool ignoreDecal, bool ignoreModule) const {
    const auto info = Info();
    // Without catalogue data the result stays empty, as the steps below add nothing either.
    Parameters real = info ? info->baseParams : Parameters();
    if (!ignoreModule)
        for (ModuleType type : {ModuleType::Armor, ModuleType::Cannon, ModuleType::Engine, ModuleType::Reloader, ModuleType::Tracks})
            ApplyModule(real, type, GetModuleLevel(type));
    if (!ignoreCamo) ApplyBodykit(real, Upgrades->CamouflageId(), ShopItemType::Pattern);
    if (!ignoreDecal) ApplyBodykit(real, Upgrades->DecalId(), ShopItemType::Decal);
    return real;
}

UserVehicle::Parameters UserVehicle::GetParameters(ModuleType moduleType, int level) const {
    Parameters real = GetRealParameters(/*ignoreCamo=*/true, /*ignoreDecal=*/true);
    // Takes out the current level's gain before adding the other's, since gains are totals. From a
    // base of 100 with gains of 30 at level 2 and 50 at level 3, going from 2 to 3 gives 130 - 30
    // + 50 = 150. Level 0 shows the vehicle without the module.
    ApplyModule(real, moduleType, GetModuleLevel(moduleType), /*positive=*/false);
    ApplyModule(real, moduleType, level);
    return real;
}

UserVehicle::Parameters UserVehicle::GetParametersWithBodykit(int bodyKitId, ShopItemType itemType) const {
    // Leaves out only the bodykit of the same kind; the other kind and the modules still count.
    Parameters real = GetRealParameters(itemType == ShopItemType::Pattern, itemType == ShopItemType::Decal);
    ApplyBodykit(real, bodyKitId, itemType);
    return real;
}

// A level's gains already include those of the lower levels.
void UserVehicle::ApplyModule(Parameters& to, ModuleType moduleType, int level, bool positive) const {
    const auto info = Info();
    const auto module = GameData::moduleInfos.find(moduleType);
    if (level <= 0 || !info || module == GameData::moduleInfos.end()) return;

    const auto& upgrades = info->moduleUpgrades[moduleType];
    const int count = int(upgrades.size());
    // A level above the catalogue's list is logged and lowered to the last one: 5 with three
    // entries counts as 3. With no entries there is nothing to apply.
    if (count < level) {
        DT::LogError("{0} moduleUpgrades[{1}].Count {2} is less than {3}", info->vehicleName, moduleType, count, level);
        level = count;
        if (level == 0) return;
    }

    const auto add = [&](VehicleInfo::VehicleParameter parameter, float gain) {
        if (parameter != VehicleInfo::VehicleParameter::None) to[parameter] += positive ? gain : -gain;
    };
    // Levels start at 1 and the list at 0, so level 1 reads entry 0.
    add(module->second->primaryParameter, upgrades[level - 1].primaryGain);
    add(module->second->secondaryParameter, upgrades[level - 1].secondaryGain);
}

// Gains are fractions of the base value, so modules and other bodykits don't increase them.
void UserVehicle::ApplyBodykitEffect(Parameters& to, const BodykitData& bodykitData) const {
    const auto info = Info();
    if (!info) return;
    // A gain of 0.1 on a base of 200 adds 20, even if modules have already raised the value to
    // 260.
    for (auto& [parameter, gain] : bodykitData.parameters) to[parameter] += gain * info->baseParams[parameter];
}

void UserVehicle::ApplyBodykit(Parameters& to, int id, ShopItemType type) const {
    if (type == ShopItemType::Pattern) {
        if (const auto found = GameData::patternInfos.find(id); found != GameData::patternInfos.end())
            ApplyBodykitEffect(to, *found->second);
    } else if (type == ShopItemType::Decal) {
        if (const auto found = GameData::decalInfos.find(id); found != GameData::decalInfos.end()) ApplyBodykitEffect(to, *found->second);
    }
}
