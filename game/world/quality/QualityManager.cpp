#include "game/world/quality/QualityManager.h"

#include "engine/data/SceneClass.h"
#include "engine/drawing/QualityLevels.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/vehicles/base/VehicleController.h"

SCENE_CLASS(QualityManager, Component)

void QualityManager::WhenWoken() {
    if (instance) return Destroy();
    instance = this;
    CurrentQualityLevel = QualityLevels::Current();
    object.KeepAcrossScenes();
}

void QualityManager::SetQualityLevel(int newLevel) {
    if (newLevel == CurrentQualityLevel) return;
    QualityLevels::Current(newLevel);
    CurrentQualityLevel = newLevel;
    Dispatcher::Send(EventId::QualityLevelChanged, EventInfo_I(newLevel));
}

Task<> QualityManager::BattleVehicleMaterialsChanging(Ref<VehicleController> vehicle, GraphicsLevel) {
    // No vehicle has materials that differ by level yet.
    co_await NextFrame;
    if (vehicle) Dispatcher::Send(EventId::BattleVehicleMaterialsChanged, EventInfo_I(vehicle->data->playerId));
}
