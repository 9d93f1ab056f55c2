#include "game/vehicles/effects/VehicleMarker.h"

#include "engine/data/SceneClass.h"
#include "engine/drawing/Material.h"
#include "engine/drawing/MeshRenderer.h"

SCENE_CLASS(VehicleMarker, Component)

void VehicleMarker::SetMarked(bool value) {
    for (auto& [renderer, sourceMaterials] : std::exchange(marked, {}))
        if (renderer) renderer->sharedMaterials = sourceMaterials;
    if (!value) return;

    for (auto& renderer : object.GetBelow<MeshRenderer>()) {
        marked.push_back({renderer, renderer->sharedMaterials});
        for (auto& material : renderer->sharedMaterials) {
            const std::string outlined = material->Shader()->name + " Outlined";
            if (!Shader::Has(outlined)) continue;
            material = Shared<Material>::Make(*material);
            material->Shader(Shader::Load(outlined));
        }
    }
}
