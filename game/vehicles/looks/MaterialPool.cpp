#include "game/vehicles/looks/MaterialPool.h"

#include "engine/data/SceneClass.h"
#include "engine/drawing/scene/MeshRenderer.h"
#include "game/battle/course/BattleController.h"
#include "game/battle/course/BattleEvents.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/vehicles/base/VehicleController.h"
#include "game/vehicles/gear/CaterpillarMotion.h"
#include "game/vehicles/looks/StickerKit.h"

SCENE_CLASS(MaterialPool, Component)

namespace {
std::string FormatMaterialName(const Material& material) {
    return material.name + MaterialPool::SHARED_SUFFIX;
}
std::string FormatMaterialNameUnique(const Material& material, const std::string& id) {
    return FormatMaterialName(material) + " (" + id + ")";
}
std::string FormatMaterialId(const VehicleController& vehicle) {
    return "vehicleId: " + std::to_string(vehicle.id);
}
std::string FormatMaterialIdWithCamo(const VehicleController& vehicle) {
    return FormatMaterialId(vehicle) + ", camoId: " + std::to_string(vehicle.data->patternId);
}
bool CheckMaterialIsForCamouflage(const Material& material) {
    return material.Has("_MaskTex");
}
std::string IdOf(const Material& material, const VehicleController& vehicle) {
    return CheckMaterialIsForCamouflage(material) ? FormatMaterialIdWithCamo(vehicle) : FormatMaterialId(vehicle);
}
}

void MaterialPool::WhenWoken() {
    instance = this;
    Dispatcher::Subscribe(EventId::BattleVehicleMaterialsChanged, this, &MaterialPool::OnBattleVehicleMaterialsChanged);
    Dispatcher::Subscribe(EventId::BattleCamouflageDrawn, this, &MaterialPool::OnBattleCamouflageDrawn);
}

void MaterialPool::Add(const Shared<Material>& material) {
    AddAs(FormatMaterialName(*material), material);
}

void MaterialPool::AddUnique(const Shared<Material>& material, const std::string& id) {
    AddAs(FormatMaterialNameUnique(*material, id), material);
}

// A material that was pooled before keeps the name under which Get finds it. Its second entry, with a doubled name, is never used.
void MaterialPool::AddAs(const std::string& key, const Shared<Material>& material) {
    if (material->name.find("(shared)") == std::string::npos) material->name = key;
    instance->materials.try_emplace(key, material);
}

Shared<Material> MaterialPool::Get(const Shared<Material>& material) {
    const auto found = instance->materials.find(material->name);
    return found == instance->materials.end() ? material : found->second;
}

// A vehicle with camouflage is ready when that has been painted, any other vehicle at once.
void MaterialPool::OnBattleVehicleMaterialsChanged(int playerId) {
    if (const auto vehicle = BattleController::Vehicle(playerId); vehicle && !vehicle->HasCamouflage())
        BattleVehicleMaterialsPoolingAsync(vehicle);
}

void MaterialPool::OnBattleCamouflageDrawn(const DrawnBodykit& drawn) {
    if (const auto vehicle = BattleController::Vehicle(drawn.playerId)) BattleVehicleMaterialsPoolingAsync(vehicle);
}

// This takes several frames. In between, the vehicle, a part of it or the whole battle may disappear.
Task<> MaterialPool::BattleVehicleMaterialsPoolingAsync(Ref<VehicleController> vehicle) {
    if (vehicle->HasCamouflage()) {
        // Two kinds of parts keep their own materials: those with a decal, because the pool's keys don't say which decal, and the tracks,
        // because their textures move with this vehicle.
        Renderers renderers = vehicle->object.GetBelow<MeshRenderer>(HiddenToo);
        const auto motion = vehicle->object.Get<CaterpillarMotion>();
        std::erase_if(renderers, [&](const Ref<MeshRenderer>& renderer) {
            return renderer->object.Get<StickerKit>() || (motion && motion->IsTrack(renderer->object));
        });
        co_await CollectVehicleMaterials(renderers, vehicle);
        co_await ReplaceVehicleMaterials(renderers, vehicle);
    }
    if (vehicle) Dispatcher::Send(EventId::BattleVehicleMaterialsPooled, AboutPlayer{vehicle->data->playerId});
}

Task<> MaterialPool::CollectVehicleMaterials(Renderers renderers, Ref<VehicleController> vehicle) {
    int count = 0;
    for (const auto& renderer : renderers) {
        if (!renderer) continue;
        for (const auto& material : std::vector(renderer->OwnMaterials())) {
            if (!vehicle || !instance) co_return;
            if (!material) continue;
            AddUnique(material, IdOf(*material, *vehicle));
            if (++count % MATERIALS_PER_FRAME == 0) co_await NextFrame;
        }
    }
}

Task<> MaterialPool::ReplaceVehicleMaterials(Renderers renderers, Ref<VehicleController> vehicle) {
    int count = 0;
    for (const auto& renderer : renderers) {
        if (!renderer) continue;
        auto pooled = renderer->sharedMaterials;
        for (auto& material : pooled) {
            if (!vehicle || !instance) co_return;
            if (material) {
                material = GetUnique(material, IdOf(*material, *vehicle));
                ++count;
            }
            if (count % MATERIALS_PER_FRAME == 0) co_await NextFrame;
        }
        if (renderer) renderer->sharedMaterials = std::move(pooled);
    }
}
