#include "game/world/quality/MaterialPool.h"

#include "engine/data/SceneClass.h"
#include "game/battle/course/BattleController.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/vehicles/base/VehicleController.h"

SCENE_CLASS(MaterialPool, Component)

void MaterialPool::WhenWoken() {
    Dispatcher::Subscribe(EventId::BattleVehicleMaterialsChanged, {this, &MaterialPool::OnBattleVehicleMaterialsChanged});
    Dispatcher::Subscribe(EventId::BattleCamouflageDrawn, {this, &MaterialPool::OnBattleCamouflageDrawn});
}

// A vehicle with camouflage is ready when that is painted, another one at once.
void MaterialPool::OnBattleVehicleMaterialsChanged(EventId, EventInfo* info) {
    const auto* changed = info->As<EventInfo_I>();
    if (!changed) return;
    const auto vehicle = BattleController::Vehicle(changed->int1);
    if (vehicle && !vehicle->HasCamouflage()) Dispatcher::Send(EventId::BattleVehicleMaterialsPooled, EventInfo_I(changed->int1));
}

void MaterialPool::OnBattleCamouflageDrawn(EventId, EventInfo* info) {
    const auto* drawn = info->As<EventInfo_II>();
    if (drawn && BattleController::Vehicle(drawn->int1)) Dispatcher::Send(EventId::BattleVehicleMaterialsPooled, EventInfo_I(drawn->int1));
}
