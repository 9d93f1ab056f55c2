#pragma once

#include <string>
#include <vector>

#include "engine/objects/Shared.h"
#include "game/foundation/tools/Json.h"
#include "game/foundation/tools/OrderedMap.h"
#include "game/link/catalogue/SimplePrice.h"
#include "game/vehicles/consumables/SuperWeaponType.h"
#include "game/vehicles/consumables/VehicleEffect.h"
#include "rules/CatalogueTypes.h"

class JsonPrefs;

// A consumable, or a super weapon, which expires `lifetime` after its purchase. Times are in seconds, distances in metres.
struct ConsumableInfo {
    static constexpr const char* ATGW_TEMPLATE_NAME = "Missile";
    static constexpr const char* AGS_TEMPLATE_NAME = "GrenadeLauncher";
    static constexpr const char* MACHINEGUN_TEMPLATE_NAME = "MachineGun";

    ConsumableInfo() = default;
    explicit ConsumableInfo(const Json& dict);

    int id = 0;
    int position = 0;       // in the shop
    bool isHidden = false;  // shown only to players who own some
    bool isVip = false;     // only VIPs may buy it
    bool isSuperWeapon = false;
    std::string name;
    std::string icon;
    SimplePrice price;
    int countToBuy = 0;   // pieces per purchase
    int maxInBattle = 0;  // pieces that can be taken into battle
    // Waits before the first use, and between two uses.
    float firstDelay = 0, reloadTime = 0;
    float duration = 0;  // of its effects and of the item that it places
    int lifetime = 0;    // how long a super weapon can be used after its purchase
    ConsumableTargetType targetType = ConsumableTargetType::None;
    std::vector<VehicleEffect> effects;

    // The item that it places on the battlefield.
    std::string templateName;                        // empty: nothing
    float radius = 0;                                // within which it does damage
    float range = 0;                                 // spare: nothing reads it
    float activationTime = 0, activationRadius = 0;  // after this time, it is triggered by anything that comes this close
    // The item's damage is either `powerValue` alone, or the owner's or the target's `powerParameter` plus or times `powerValue`.
    DamageCalcContext powerContext = DamageCalcContext::None;
    VehicleEffect::ModifierType powerModifier = VehicleEffect::ModifierType::Sum;
    VehicleEffect::ParameterType powerParameter = VehicleEffect::ParameterType::None;
    float powerValue = 0;
    // Returns that damage. `parameter`: the owner's or the target's value of `powerParameter`, depending on `powerContext`.
    int Power(float parameter) const;

    std::string GetIcon(bool withFrame) const;
    std::string IconWithFrame() const { return GetIcon(true); }
    std::string LocalizedDescription() const;
    int Count() const;     // pieces that the player owns
    bool IsAlive() const;  // for a super weapon: owned and not expired
    ::SuperWeaponType SuperWeaponType() const;
    bool HasPrice() const { return price.value > 0; }  // without one it isn't for sale
    bool IsHealthKit() const;
    bool IsEnabledByVipStatus() const;

    static Shared<ConsumableInfo> GetInfo(int id);  // null if unknown
    static std::vector<VehicleEffect> LoadEffects(const Json& list, int consumableId, float duration);

    // Spare: nothing calls these.
    static bool IsVip(int id);

private:
    void ReadItem(const Json& dict);
};

namespace GameData {
inline OrderedMap<int, Shared<ConsumableInfo>> consumableInfos;  // by id
void ReadConsumables(const JsonPrefs& options);
}
