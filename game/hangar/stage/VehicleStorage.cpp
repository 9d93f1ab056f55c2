#include "game/hangar/stage/VehicleStorage.h"

#include "engine/data/SceneClass.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/hangar/stage/HangarVehicle.h"
#include "game/link/catalogue/GameDataCatalogues.h"
#include "game/link/catalogue/VehicleInfo.h"
#include "game/link/profile/ProfileInfo.h"
#include "game/options/GameData.h"
#include "game/shop/vehicles/VehicleShop.h"

SCENE_CLASS(VehicleStorage, Component)

void VehicleStorage::WhenWoken() {
    if (!GameData::ServerDataReceived()) return;  // the hangar then returns to the loading scene
    Instance = this;
    for (const auto& [id, info] : GameData::vehicleInfos) {
        const auto place = SceneObject::Create(info->TemplateNameHangar(), &object);
        place->Active(false);
        hangarVehicles[id] = place->Add<HangarVehicle>();
        hangarVehicles[id]->Id = id;
    }
    Dispatcher::Subscribe(EventId::VehicleSelected, this, &VehicleStorage::OnVehicleSelected);
}

Ref<HangarVehicle> VehicleStorage::Find(int vehicleId) {
    if (!Instance) return {};
    const auto found = Instance->hangarVehicles.find(vehicleId);
    return found == Instance->hangarVehicles.end() ? Ref<HangarVehicle>() : found->second;
}

Ref<HangarVehicle> VehicleStorage::Selected() {
    return Instance ? Find(Instance->selectedId) : Ref<HangarVehicle>();
}

Ref<HangarVehicle> VehicleStorage::HangarVehicleInView() {
    return Find(VehicleShop::VehicleInViewId());
}

void VehicleStorage::OnVehicleSelected(int vehicleId) {
    selectedId = vehicleId;
    for (const auto& [id, vehicle] : hangarVehicles) vehicle->object.Active(id == selectedId);
}

Ref<HangarVehicle> ProfileInfo::InstalledHangarVehicle() {
    return VehicleStorage::Find(currentVehicle);
}
