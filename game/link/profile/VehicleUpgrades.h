#pragma once

#include <map>
#include <string>

#include "game/link/catalogue/ModuleType.h"
#include "game/link/catalogue/ShopItemType.h"
#include "game/link/profile/Price.h"
#include "game/link/profile/PurchasedPattern.h"

struct VehicleInfo;

// The player's upgrades of one vehicle: its module levels, and the camouflages and decals rented for it.
struct VehicleUpgrades {
    VehicleUpgrades() = default;
    explicit VehicleUpgrades(int vehicleId) : vehicleId(vehicleId) {}  // no upgrades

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

    // The module being delivered. AwaitedModuleLevel is its level before delivery.
    int AwaitedModuleLevel() const { return GetModuleLevel(awaitedModule); }
    double ModuleReadyTime() const;            // in Unix seconds; 0: no module is awaited
    long long ModuleReadyTimeCeiling() const;  // rounded up, for a timer
    float ModuleDeliveryRemainingTimeInSecondsFloat() const;
    int ModuleDeliveryRemainingTimeInSecondsCeilingInt() const;
    float ModuleDeliveryRemainingTimeInMinutes() const { return ModuleDeliveryRemainingTimeInSecondsFloat() / 60; }
    bool IsWaitingForAnyModule() const;
    bool IsWaitingForNeededModule(ModuleType type) const;
    float AwaitedModuleDeliveryProgress() const;                      // counts down: 1 after the purchase, 0 on arrival
    std::optional<ProfileInfo::Price> GetQuickDeliveryPrice() const;  // 0 if no module is awaited; empty if it can't be bought
    std::string GetRemainingTimeString() const;

    // What is on the vehicle now; 0 if there is nothing, or if RemoveExpiredBodykits has removed it.
    int CamouflageId() const { return ownedCamouflages.contains(camouflageId) ? camouflageId : 0; }
    int DecalId() const { return ownedDecals.contains(decalId) ? decalId : 0; }
    const std::map<int, PurchasedPattern>& OwnedCamouflages() const { return ownedCamouflages; }
    const std::map<int, PurchasedDecal>& OwnedDecals() const { return ownedDecals; }
    const PurchasedPattern* GetPurchasedBodykit(ShopItemType type, int id) const;  // null if it isn't owned
    void SetCamouflageById(int id);                                                // rents it if necessary; 0 removes the current one

    // Spare: nothing calls these.
    void SetDecalById(int id);
};
