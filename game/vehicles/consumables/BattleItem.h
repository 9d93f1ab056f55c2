#pragma once

#include "engine/objects/SceneObject.h"
#include "engine/objects/Shared.h"
#include "game/battle/course/BattleEvents.h"
#include "game/battle/course/InstantiationData.h"
#include "game/vehicles/weapons/GunShellInfo.h"

class NetworkView;
class VehicleController;
struct ConsumableInfo;

// What a consumable puts into the world: a mine, a shield, a super weapon. Every device makes its own copy. The copy of the player who used
// the consumable does the damage and ends all copies.
class BattleItem : public Component {
public:
    // Called by whatever created the object, once the network view has its id and data.
    void OnNetInstantiate(const Ref<NetworkView>& view, double usedAt);

    Ref<VehicleController> SelectPowerContextVehicle(const Ref<VehicleController>& target) const;  // its values decide the power
    int CalcPower(const Ref<VehicleController>& target) const;                                     // the damage that it does to `target`
    Ref<VehicleController> Owner() const { return owner; }

protected:
    virtual void SetUp() = 0;  // called once, if the catalogue has the consumable, and an owner that it needs is there
    virtual bool NeedsOwner() const { return true; }

    bool IsSetUp() const { return isSetUp; }
    bool IsMine() const { return isMine; }
    bool IsOwnersDeath(const Kill& kill) const;
    void AttachTo(const Ref<SceneObject>& place);
    void SendDamage(const Ref<VehicleController>& victim, GunShellInfo::ShellType shellType) const;
    void DamageAround(Vec3 centre, GunShellInfo::ShellType shellType) const;  // also friends and the owner
    void AnnounceEnd() const;                                                 // so that players who join later don't get it
    void DestroyOverNetwork();                                                // ends all copies; only works on its owner's device
    bool WasEndedByItsOwner() const;  // for WhenDestroyed on other devices: the end of a battle destroys them, too

    Ref<NetworkView> view;
    Ref<VehicleController> owner;
    Shared<ConsumableInfo> consumableInfo;
    InstantiationDataConsumable instantiationData;
    double instantiationTime = 0;  // when its owner used it, on the room server's clock

private:
    int viewId = 0;
    bool isSetUp = false, isMine = false, isEnded = false;
};
