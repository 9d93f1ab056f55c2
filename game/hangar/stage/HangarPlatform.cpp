#include "game/hangar/stage/HangarPlatform.h"

#include <utility>

#include "engine/data/SceneClass.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/foundation/tools/HelpTools.h"
#include "game/hangar/armory/VehicleInfo.h"
#include "game/hangar/armory/VehicleUpgrades.h"
#include "game/hangar/looks/BodykitController.h"
#include "game/hangar/settings/Settings.h"
#include "game/link/bundles/ContentBundleManager.h"
#include "game/link/profile/ProfileOperations.h"
#include "game/world/quality/QualityManager.h"

SCENE_CLASS(HangarPlatform, Component)

void HangarPlatform::WhenWoken() {
    Dispatcher::Subscribe(EventId::VehicleSelected, {this, &HangarPlatform::Refresh});
    Dispatcher::Subscribe(EventId::VehiclesUpgradesReceived, {this, &HangarPlatform::Paint});
}

Task<> HangarPlatform::ShowInstalled() {
    const auto info = ProfileInfo::InstalledVehicleInfo();
    if (!info || std::exchange(shownId, info->id) == info->id) co_return;
    const int wanted = shownId;
    const auto model = co_await ContentBundles::ContentBundleManager::LoadTemplateAsync(HelpTools::GameBundle("vehicleshangar"),
                                                                                        info->TemplateNameHangar());
    if (!Alive() || wanted != shownId || !model) co_return;  // another one was chosen meanwhile
    if (vehicle) vehicle->Destroy();
    vehicle = model->Copy(&object);
    co_await QualityManager::HangarVehicleMaterialsChanging(vehicle, Settings::GraphicsLevel(), {}, false);
    if (Alive()) Paint();
}

void HangarPlatform::Paint() {
    const auto looks = vehicle ? vehicle->Get<BodykitController>() : Ref<BodykitController>();
    const auto upgrades = ProfileInfo::InstalledVehicleUpgrades();
    if (!looks || !upgrades) return;
    looks->VehicleId = shownId;
    looks->DrawCamouflage(upgrades->CamouflageId());
}
