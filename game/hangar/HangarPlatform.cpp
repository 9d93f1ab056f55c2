#include "game/hangar/HangarPlatform.h"

#include <utility>

#include "engine/data/SceneClass.h"
#include "game/foundation/Dispatcher.h"
#include "game/foundation/HelpTools.h"
#include "game/hangar/VehicleInfo.h"
#include "game/server/ContentBundleManager.h"
#include "game/server/ProfileOperations.h"

SCENE_CLASS(HangarPlatform, Component)

void HangarPlatform::WhenWoken() {
    Dispatcher::Subscribe(EventId::VehicleSelected, {this, &HangarPlatform::Refresh});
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
}
