#pragma once

#include "engine/objects/Shared.h"
#include "game/hangar/armory/VehicleInfo.h"

struct BodykitData;
struct VehicleUpgrades;

// A vehicle as it will fight: the catalogue's model with modules, camouflage and decal. Its parameters are those of the moment
// when it was made.
struct UserVehicle {
    using Parameters = VehicleInfo::Parameters;

    UserVehicle(int id, Shared<VehicleUpgrades> upgrades = {});  // none: as it leaves the factory

    int Id;
    Shared<VehicleUpgrades> Upgrades;
    Parameters parameters;

    Shared<VehicleInfo> Info() const;  // none when the catalogue lacks it
    int GetModuleLevel(ModuleType type) const;

    Parameters GetRealParameters(bool ignoreCamo = false, bool ignoreDecal = false, bool ignoreModule = false) const;  // as they are now
    Parameters GetParameters(ModuleType moduleType, int level) const;                 // with that level, and without camouflage and decal
    Parameters GetParametersWithBodykit(int bodyKitId, ShopItemType itemType) const;  // with that one in place of the present one
    void ApplyModule(Parameters& to, ModuleType moduleType, int level, bool positive = true) const;  // not positive: takes its gain away
    void ApplyBodykitEffect(Parameters& to, const BodykitData& bodykitData) const;

    bool operator==(const UserVehicle& other) const { return Id == other.Id; }

    // Spare: nothing calls these.
    float Armor() const { return Parameter(VehicleInfo::VehicleParameter::Armor); }
    float Damage() const { return Parameter(VehicleInfo::VehicleParameter::Damage); }
    float RocketDamage() const { return Parameter(VehicleInfo::VehicleParameter::RocketDamage); }
    float Speed() const { return Parameter(VehicleInfo::VehicleParameter::Speed); }
    float RoF() const { return Parameter(VehicleInfo::VehicleParameter::RoF); }
    float IRCMRoF() const { return Parameter(VehicleInfo::VehicleParameter::IRCMRoF); }

private:
    float Parameter(VehicleInfo::VehicleParameter parameter) const;
    void ApplyBodykit(Parameters& to, int id, ShopItemType type) const;  // nothing when the catalogue lacks it
};
