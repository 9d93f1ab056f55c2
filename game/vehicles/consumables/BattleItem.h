#pragma once

#include "engine/objects/SceneObject.h"
#include "engine/objects/Shared.h"
#include "game/battle/course/BattleEvents.h"
#include "game/battle/course/InstantiationData.h"
#include "game/vehicles/weapons/GunShellInfo.h"

class NetworkView;
class VehicleController;
struct ConsumableInfo;

// What a consumable puts into the world: a mine, a shield, a super weapon. Every client makes its own copy; the copy of whoever
// used the consumable does the damage and ends all of them.
class BattleItem : public Component {
public:
    // Whoever has made the object calls this when its network view has id and data.
    void OnNetInstantiate(const Ref<NetworkView>& view);

    Ref<VehicleController> SelectPowerContextVehicle(const Ref<VehicleController>& target) const;  // whose values decide about its power
    int CalcPower(const Ref<VehicleController>& target) const;  // the damage that it does to this vehicle

    // Spare: nothing calls these.
    Ref<VehicleController> Owner() const { return owner; }

protected:
    virtual void SetUp() = 0;  // called once, and only if the catalogue knows it and an owner that it needs is there
    virtual bool NeedsOwner() const { return true; }

    bool IsSetUp() const { return isSetUp; }
    bool IsMine() const { return isMine; }
    bool IsOwnersDeath(const Kill& kill) const;
    void AttachTo(const Ref<SceneObject>& place);
    void SendDamage(const Ref<VehicleController>& victim, GunShellInfo::ShellType shellType) const;
    void DamageAround(Vec3 centre, GunShellInfo::ShellType shellType) const;  // friends too, and the owner
    void AnnounceEnd() const;                                                 // so that latecomers no longer get it
    void DestroyOverNetwork();                                                // all copies; only its owner's client does it
    bool WasEndedByItsOwner() const;  // for WhenDestroyed of the other copies, which a battle's end destroys, too

    Ref<NetworkView> view;
    Ref<VehicleController> owner;
    Shared<ConsumableInfo> consumableInfo;
    InstantiationDataConsumable instantiationData;
    double instantiationTime = 0;  // on the room server's clock

private:
    int viewId = 0;
    bool isSetUp = false, isMine = false, isEnded = false;
};
