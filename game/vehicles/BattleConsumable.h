#pragma once

#include "engine/objects/Shared.h"
#include "engine/objects/Tracked.h"

class VehicleController;
struct ConsumableInfo;

// A consumable or a super weapon that the player's vehicle has taken into the battle.
class BattleConsumable {
public:
    BattleConsumable(Ref<VehicleController> owner, Shared<ConsumableInfo> info);

    const Shared<ConsumableInfo> consumableInfo;
    int Amount() const;            // that is left
    float ReloadProgress() const;  // 0 to 1
    bool ReadyForUse() const;
    bool Use();  // false when it can't be used now

private:
    Ref<VehicleController> owner;
    double readyTime;  // on the game's clock
    bool firstReload = true;
};
