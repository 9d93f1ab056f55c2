#include "game/link/catalogue/VehicleInfo.h"

#include "game/foundation/tools/Format.h"
#include "game/link/profile/ProfileOperations.h"
#include "game/link/requests/JsonPrefs.h"
#include "game/options/Edition.h"
#include "game/options/GameData.h"
#include "game/options/GameDataEditions.h"

VehicleInfo::ModuleUpgrade VehicleInfo::ModuleUpgrade::FromDictionary(const Json& dict) {
    const JsonPrefs prefs(dict);
    return {prefs.ValueFloat("primaryGain"), prefs.ValueFloat("secondaryGain")};
}

Json VehicleInfo::ModuleUpgrade::ToDictionary() const {
    return {{"primaryGain", primaryGain}, {"secondaryGain", secondaryGain}};
}

VehicleInfo::VehicleInfo(const JsonPrefs& prefs) : EntityData(prefs) {
    prefs.Read("tankName", vehicleName);
    isIgnoringCritHits = prefs.ValueInt("ignoringCritHits") > 0;
    prefs.Read("tankGroup", vehicleGroup);
    tankType = FromString<TankType>(prefs.ValueString("tankType")).value_or(TankType::Light);

    baseParams = {{VehicleParameter::Armor, prefs.ValueFloat("baseArmor")},
                  {VehicleParameter::Damage, prefs.ValueFloat("baseDamage")},
                  {VehicleParameter::RocketDamage, prefs.ValueFloat("baseRocketDamage")},
                  {VehicleParameter::Speed, prefs.ValueFloat("baseSpeed")},
                  {VehicleParameter::RoF, prefs.ValueFloat("baseROF")},
                  {VehicleParameter::IRCMRoF, prefs.ValueFloat("baseIrcmRof")}};

    const std::pair<ModuleType, const char*> lists[] = {{ModuleType::Cannon, "cannonUpgrades"},
                                                        {ModuleType::Reloader, "reloaderUpgrades"},
                                                        {ModuleType::Armor, "armorUpgrades"},
                                                        {ModuleType::Engine, "engineUpgrades"},
                                                        {ModuleType::Tracks, "tracksUpgrades"}};
    for (auto& [type, key] : lists) {
        auto& upgrades = moduleUpgrades[type];
        for (const Json& one : prefs.ValueObjectList(key)) upgrades.push_back(ModuleUpgrade::FromDictionary(one));
        moduleUpgradesMaxLevel[type] = int(upgrades.size());
    }
}

bool VehicleInfo::LockCondition() const {
    return !IsAvailableByLevel() && !IsPurchased();
}

bool VehicleInfo::IsPurchased() const {
    return ProfileInfo::vehicleUpgrades.contains(id);
}

std::string VehicleInfo::HangarShopItemSprite() const {
    return Format("unit_{0:D2}", id);
}

bool VehicleInfo::UseProperTemplateName() {
    return std::string_view(Edition::Current().templates.vehicle).empty();
}

std::string VehicleInfo::TemplateName() const {
    return Format("{0:D2}_{1}", id, GameData::InterfaceShortName());
}

std::string VehicleInfo::TemplateNameFor(const std::string& use) const {
    if (UseProperTemplateName()) return TemplateName() + "_" + use;
    if (use == "bot") return Format("{0:D2}", id);
    // The templates for the hangar and for battle have the same name, but each is in a bundle of its own.
    return Format(Edition::Current().templates.vehicle, id, vehicleName);
}

std::string VehicleInfo::GetParameterLocKey(VehicleParameter parameter) {
    switch (parameter) {
        case VehicleParameter::Armor:
        case VehicleParameter::Damage:
        case VehicleParameter::Speed:
            return Format("For{0}Gain", parameter);
        case VehicleParameter::RoF:
        case VehicleParameter::IRCMRoF:
            return "ForROFGain";
        case VehicleParameter::RocketDamage:
            return "ForDamageGain";
        default:
            return {};
    }
}
