#include "game/vehicles/consumables/BattleItem.h"

#include "engine/math/Maths.h"
#include "game/battle/course/BattleController.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/foundation/tools/DT.h"
#include "game/vehicles/base/VehicleController.h"
#include "game/vehicles/consumables/ConsumableInfo.h"
#include "game/vehicles/shells/Hits.h"
#include "game/world/effects/EffectPoolDispatcher.h"

void BattleItem::OnNetInstantiate(const Ref<NetworkView>& itsView, double usedAt) {
    // 1. Its owner and its consumable.
    view = itsView;
    viewId = view->Id();
    isMine = view->IsMine();
    instantiationTime = usedAt;
    instantiationData.Parse(view->instantiationData);
    consumableInfo = ConsumableInfo::GetInfo(instantiationData.ConsumableId);
    owner = BattleController::Vehicle(instantiationData.OwnerId);

    // 2. An item that can't work stays hidden.
    if (!consumableInfo)
        DT::LogError("[BattleItem] There is no consumable {0}", instantiationData.ConsumableId);
    else if (!owner)
        DT::LogError("[BattleItem] Can't find owner '{0}' for {1}, {2}", instantiationData.OwnerId, Class().name, consumableInfo->name);
    if (!consumableInfo || (!owner && NeedsOwner())) {
        object.Active(false);
        AnnounceEnd();
        return DestroyOverNetwork();
    }
    isSetUp = true;
    SetUp();
}

bool BattleItem::IsOwnersDeath(const Kill& kill) const {
    return kill.victimId == instantiationData.OwnerId;
}

void BattleItem::AttachTo(const Ref<SceneObject>& place) {
    object.Parent(place);
    object.pose = {};
}

// ---- Its power

Ref<VehicleController> BattleItem::SelectPowerContextVehicle(const Ref<VehicleController>& target) const {
    const DamageCalcContext context = consumableInfo->powerContext;
    return context == DamageCalcContext::Owner ? owner : context == DamageCalcContext::Target ? target : Ref<VehicleController>();
}

int BattleItem::CalcPower(const Ref<VehicleController>& target) const {
    if (consumableInfo->powerModifier == VehicleEffect::ModifierType::Fixed) return consumableInfo->Power(0);
    const auto vehicle = SelectPowerContextVehicle(target);
    return vehicle ? consumableInfo->Power(vehicle->GetParameterForCalc(consumableInfo->powerParameter)) : 0;
}

void BattleItem::SendDamage(const Ref<VehicleController>& victim, GunShellInfo::ShellType shellType) const {
    if (isMine) Hits::SendDamage(victim, CalcPower(victim), instantiationData.OwnerId, shellType);
}

void BattleItem::DamageAround(Vec3 centre, GunShellInfo::ShellType shellType) const {
    if (!isMine) return;
    for (const auto& victim : Hits::VehiclesInSphere(centre, consumableInfo->radius, BattleController::CommonVehicleMask()))
        SendDamage(victim, shellType);
}

// ---- Its end

void BattleItem::AnnounceEnd() const {
    Dispatcher::Send(EventId::CachedBattleConsumableDestroyed, EventInfo_I(viewId));
}

void BattleItem::DestroyOverNetwork() {
    if (isMine && !std::exchange(isEnded, true) && Realtime().CurrentRoom()) view->DestroyForAll();
}

bool BattleItem::WasEndedByItsOwner() const {
    const bool isSceneEnding = !EffectPoolDispatcher::singleton;  // the pool of effects ends with the scene
    return isSetUp && !isMine && Realtime().CurrentRoom() && !isSceneEnding;
}
