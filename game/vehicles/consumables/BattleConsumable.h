#pragma once

#include <set>

#include "engine/objects/Shared.h"
#include "engine/objects/Tracked.h"

class VehicleController;
struct ConsumableInfo;

// A consumable or a super weapon in the player's battle: how many are left, when the next may be used, and what using it does.
class BattleConsumable : public Tracked {
public:
    BattleConsumable(Ref<VehicleController> owner, Shared<ConsumableInfo> info);

    const Shared<ConsumableInfo> consumableInfo;
    const int id;

    // The battle keeps the count, because the vehicle is created again after a lost connection.
    int Amount() const;
    void Amount(int value);

    bool ReadyForUse() const;
    float ReloadProgress() const;  // 0 to 1, which is ready; always 0 if there is no wait, so its button's bar stays empty
    bool Reloaded();               // true once after each wait

    bool CanBeUsed(const Ref<VehicleController>& user) const;
    bool Use();  // false when it can't be used now

    // Spare: nothing calls these.
    void Reload();  // ready at once

private:
    bool IsForFriend() const;
    Ref<VehicleController> TargetOf(const Ref<VehicleController>& user) const;
    bool CheckOtherConditions(const Ref<VehicleController>& user) const;
    void ApplyEffects();
    void SpawnItem();
    void PrepareToHandleConsumableDestroyed(bool isBuffered, int networkId);
    void UnregistreCachedConsumable(int viewId);

    Ref<VehicleController> owner;
    double readyTime;  // game time
    bool firstReload = true, wasReadyBefore = false;
    std::set<int> cachedConsumablesViewId;  // its items that the room keeps for players who join later
};
