#include "game/spare/MaterialsContainer.h"

#include <algorithm>
#include <map>

#include "engine/data/SceneClass.h"
#include "engine/drawing/scene/SceneRenderer.h"

SCENE_CLASS(MaterialsContainer, Component)

void MaterialsContainer::Init() {
    if (!processMaterials.empty()) return;

    // 1. Find out which renderers use which material, in the order in which they are found.
    std::vector<Shared<Material>> sharedMaterials;
    std::map<Shared<Material>, std::vector<Ref<SceneRenderer>>> renderersBySharedMaterials;
    for (const auto& renderer : object.GetBelow<SceneRenderer>(HiddenToo)) {
        if (renderer->object.tag == "IgnoreMaterial") continue;
        for (const auto& material : renderer->sharedMaterials) {
            if (!material) continue;
            if (!renderersBySharedMaterials.contains(material)) sharedMaterials.push_back(material);
            renderersBySharedMaterials[material].push_back(renderer);
        }
    }

    // 2. Each copy takes the slot of its original, so a renderer with two materials keeps both.
    for (const auto& material : sharedMaterials) {
        const auto& copy = processMaterials.emplace_back(Shared<Material>::Make(*material));
        for (const auto& renderer : renderersBySharedMaterials[material]) std::ranges::replace(renderer->sharedMaterials, material, copy);
    }
}

const std::vector<Shared<Material>>& MaterialsContainer::Materials() {
    Init();
    return processMaterials;
}

std::vector<Shared<Material>> MaterialsContainer::GetMaterials(const Shared<Shader>& shader) {
    auto found = Materials();
    std::erase_if(found, [&](const Shared<Material>& material) { return material->Shader() != shader; });
    return found;
}
