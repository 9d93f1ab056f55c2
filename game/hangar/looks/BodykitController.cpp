#include "game/hangar/looks/BodykitController.h"

#include "engine/data/SceneClass.h"
#include "engine/drawing/SceneRenderer.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/foundation/options/GameDataCatalogues.h"
#include "game/foundation/options/GameDataEditions.h"
#include "game/foundation/tools/TransformExtensions.h"
#include "game/hangar/looks/PatternEntity.h"
#include "game/vehicles/base/VehicleController.h"
#include "game/vehicles/consumables/ShieldEffectHVR.h"

SCENE_CLASS(BodykitController, Component)

Task<> BodykitController::DrawCamouflage(int camoId) {
    currentCamoId = camoId;
    const auto found = GameDataCatalogues::patternEntities.find(camoId);
    if (found == GameDataCatalogues::patternEntities.end()) {
        for (auto& [renderer, materials] : std::exchange(unpainted, {}))
            if (renderer) renderer->sharedMaterials = materials;
        co_return;
    }

    const Shared<PatternEntity> pattern = found->second;
    const Shared<Texture> mask = co_await pattern->GetTextureMask();
    if (!Alive() || currentCamoId != camoId || !mask) co_return;

    const bool isFirst = unpainted.empty();
    for (const auto& renderer : object.GetBelow<SceneRenderer>(true)) {
        if (isFirst) unpainted.emplace_back(renderer, renderer->sharedMaterials);
        const auto isPaintable = [&](const Shared<Material>& one) { return one && one->Has(pattern->maskPropertyKey); };
        if (std::ranges::none_of(renderer->sharedMaterials, isPaintable)) continue;
        for (const auto& material : renderer->OwnMaterials()) {
            if (!isPaintable(material)) continue;
            material->Texture(pattern->maskPropertyKey, mask);
            material->TextureScale(pattern->maskPropertyKey, pattern->GetScale(VehicleId));
            for (const auto& [key, colour] : pattern->colors) material->Colour(key, colour);
        }
    }
    if (const auto vehicle = object.Get<VehicleController>())
        Dispatcher::Send(EventId::BattleCamouflageDrawn, EventInfo_II(vehicle->data->playerId, camoId));
}

Ref<SceneObject> BodykitController::Shield() {
    if (!shield) shield = TransformExtensions::FindInHierarchy(&object, GameDataEditions::InterfaceShortName() + "_armor_shield");
    return shield;
}

void BodykitController::ShowShield(bool active, float duration) {
    if (!Shield()) return;
    shield->Active(active);
    if (active && GameDataEditions::IsGame(Game::Aircrafts)) ShowShieldHVR(duration);
}

void BodykitController::ShowShieldHVR(float duration) {
    const auto vehicle = object.GetAbove<VehicleController>();
    const auto effect = shield->Get<ShieldEffectHVR>();
    if (!vehicle || !vehicle->IsMain() || !effect) return;
    effect->SetEndEffectDelay(duration);
    effect->Play();
}
