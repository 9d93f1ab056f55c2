#pragma once

#include <map>
#include <string>
#include <vector>

#include "game/link/catalogue/EntityData.h"
#include "game/link/catalogue/ModuleType.h"
#include "rules/CatalogueTypes.h"

// A vehicle model in the catalogue.
struct VehicleInfo : EntityData {
    using VehicleParameter = ::VehicleParameter;
    INNER_ENUM(TankType, Light, Medium, Heavy, Killer)

    // What a module adds to its two parameters at one level, including the gains of the lower levels.
    struct ModuleUpgrade {
        float primaryGain = 0, secondaryGain = 0;

        static ModuleUpgrade FromDictionary(const Json& dict);
        Json ToDictionary() const;
    };
    using Parameters = std::map<VehicleParameter, float>;

    VehicleInfo() = default;
    explicit VehicleInfo(const JsonPrefs& prefs);

    std::string vehicleName;
    int vehicleGroup = 0;                                             // from 1; higher groups are stronger
    bool isIgnoringCritHits = false;                                  // it has no weak spots: every hit does normal damage
    TankType tankType = TankType::Light;                              // only shown, in the hangar
    Parameters baseParams;                                            // without any upgrades
    std::map<ModuleType, std::vector<ModuleUpgrade>> moduleUpgrades;  // the first is level 1
    std::map<ModuleType, int> moduleUpgradesMaxLevel;

    ShopItemType Type() const override { return ShopItemType::Vehicle; }
    bool LockCondition() const override;
    std::string Description() const override { return vehicleName; }

    bool IsPurchased() const;
    std::string HangarShopItemSprite() const;

    // "03_DV", and the names of the model's templates for the hangar, for battle and for bots.
    std::string TemplateName() const;
    std::string TemplateNameHangar() const { return TemplateNameFor("hangar"); }
    std::string TemplateNameBattle() const { return TemplateNameFor("battle"); }
    std::string TemplateNameBot() const { return TemplateNameFor("bot"); }
    std::string TemplateNameFor(const std::string& use) const;  // "hangar", "battle", "bot"
    static bool UseProperTemplateName();  // names like "03_DV_hangar"; in the other editions they contain the vehicle's own name

    static std::string GetParameterLocKey(VehicleParameter parameter);
};
