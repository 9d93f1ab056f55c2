#include "game/spare/MaterialManager.h"

#include <set>

#include "engine/data/SceneClass.h"
#include "engine/drawing/chip/Material.h"

SCENE_CLASS(MaterialManager, Component)

static std::set<Shared<Material>> materialsRegistry;

void MaterialManager::RegisterMaterial(Shared<Material> material) {
    materialsRegistry.insert(std::move(material));
}

void MaterialManager::WhenWoken() {
    materialsRegistry.clear();
}
