#pragma once

#include "engine/objects/Shared.h"
#include "engine/objects/Tracked.h"

class VehicleController;
struct ConsumableInfo;

// A consumable or a super weapon that the player's vehicle has taken into the battle. Its use is still to come.
class BattleConsumable {
public:
    BattleConsumable(Ref<VehicleController> owner, Shared<ConsumableInfo> info);

    const Shared<ConsumableInfo> consumableInfo;
    int Amount() const;                         // that is left
    float ReloadProgress() const { return 0; }  // 0 to 1
    bool ReadyForUse() const { return false; }
    bool Use() { return false; }  // false when it can't be used now

private:
    Ref<VehicleController> owner;
};
