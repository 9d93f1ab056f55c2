#pragma once

#include <map>
#include <string>

#include "game/hangar/armory/ModuleType.h"
#include "game/link/profile/Price.h"
#include "game/link/profile/PurchasedPattern.h"
#include "game/shop/lots/ShopItemType.h"

struct VehicleInfo;

// What the player owns of one vehicle: levels of its modules, and the camouflages and decals that are rented for it.
struct VehicleUpgrades {
    VehicleUpgrades() = default;
    explicit VehicleUpgrades(int vehicleId) : vehicleId(vehicleId) {}  // everything as it leaves the factory

    int vehicleId = 0;
    int battlesCount = 0;
    ModuleType awaitedModule = ModuleType::None;
    double moduleReadyTime = 0;  // seconds since 1971, like GameData::CurrentTimeStamp; 0: no module is awaited
    int camouflageId = 0, decalId = 0;
    std::map<int, PurchasedPattern> ownedCamouflages;
    std::map<int, PurchasedDecal> ownedDecals;
    std::map<ModuleType, int> moduleLevels{
        {ModuleType::Cannon, 0}, {ModuleType::Reloader, 0}, {ModuleType::Armor, 0}, {ModuleType::Engine, 0}, {ModuleType::Tracks, 0}};

    static VehicleUpgrades GetFullModuleUpgrades(int vehicleId);
    static VehicleUpgrades FromDictionary(const Json& dict);
    Json ToDictionary() const;

    const std::map<ModuleType, int>& ModuleLevels() const { return moduleLevels; }
    int GetModuleLevel(ModuleType type) const;  // 0 for a module that isn't listed
    void SetModuleLevel(ModuleType type, int level) { moduleLevels[type] = level; }
    bool IsModuleUpgradedMaximally(ModuleType type) const;
    bool IsAnyModuleCanBePurchasedOrDelivered() const;

    // The module that is on its way. Its level is the one that it has until then.
    int AwaitedModuleLevel() const { return GetModuleLevel(awaitedModule); }
    double ModuleReadyTime() const;            // Unix second; 0: no module is awaited
    long long ModuleReadyTimeCeiling() const;  // for an alarm
    float ModuleDeliveryRemainingTimeInSecondsFloat() const;
    int ModuleDeliveryRemainingTimeInSecondsCeilingInt() const;
    float ModuleDeliveryRemainingTimeInMinutes() const { return ModuleDeliveryRemainingTimeInSecondsFloat() / 60; }
    bool IsWaitingForAnyModule() const;
    bool IsWaitingForNeededModule(ModuleType type) const;
    float AwaitedModuleDeliveryProgress() const;                      // 1 when it was just bought, 0 when it is there
    std::optional<ProfileInfo::Price> GetQuickDeliveryPrice() const;  // 0 when nothing is awaited; none when it can't be bought
    std::string GetRemainingTimeString() const;

    // What is on the vehicle; 0 when its rent has ended.
    int CamouflageId() const { return ownedCamouflages.contains(camouflageId) ? camouflageId : 0; }
    int DecalId() const { return ownedDecals.contains(decalId) ? decalId : 0; }
    const std::map<int, PurchasedPattern>& OwnedCamouflages() const { return ownedCamouflages; }
    const std::map<int, PurchasedDecal>& OwnedDecals() const { return ownedDecals; }
    const PurchasedPattern* GetPurchasedBodykit(ShopItemType type, int id) const;  // none when it isn't owned
    void SetCamouflageById(int id);                                                // rents it when need be; 0 takes it off

    // Spare: nothing calls these.
    void SetDecalById(int id);
};
