#include "game/hangar/looks/BodykitController.h"

#include "engine/data/SceneClass.h"
#include "engine/drawing/SceneRenderer.h"
#include "game/foundation/options/GameDataCatalogues.h"
#include "game/hangar/looks/PatternEntity.h"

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
}
