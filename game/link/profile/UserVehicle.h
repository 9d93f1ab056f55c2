#pragma once

#include "engine/objects/Shared.h"
#include "game/link/catalogue/VehicleInfo.h"

struct BodykitData;
struct VehicleUpgrades;

// A vehicle as it goes into battle: the catalogue's model with its modules, camouflage and decal. `parameters` are calculated once, when it
// is created.
struct UserVehicle {
    using Parameters = VehicleInfo::Parameters;

    UserVehicle(int id, Shared<VehicleUpgrades> upgrades = {});  // null: no upgrades

    int Id;
    Shared<VehicleUpgrades> Upgrades;
    Parameters parameters;

    Shared<VehicleInfo> Info() const;  // null if the catalogue lacks it
    int GetModuleLevel(ModuleType type) const;

    Parameters GetRealParameters(bool ignoreCamo = false, bool ignoreDecal = false, bool ignoreModule = false) const;  // recalculated
    Parameters GetParameters(ModuleType moduleType, int level) const;  // with the module at that level, without camouflage and decal
    Parameters GetParametersWithBodykit(int bodyKitId, ShopItemType itemType) const;  // with that bodykit instead of the current one
    void ApplyModule(Parameters& to, ModuleType moduleType, int level, bool positive = true) const;  // not positive: subtracts its gain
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
    void ApplyBodykit(Parameters& to, int id, ShopItemType type) const;  // does nothing if the catalogue lacks it
};
