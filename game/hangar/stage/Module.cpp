#include "game/hangar/stage/Module.h"

#include <cctype>
#include <sstream>

#include "engine/drawing/scene/SceneRenderer.h"
#include "engine/math/Maths.h"
#include "game/link/catalogue/GameDataCatalogues.h"
#include "game/link/catalogue/VehicleInfo.h"
#include "game/link/profile/ProfileInfo.h"
#include "game/link/profile/VehicleUpgrades.h"

std::optional<Module> Module::Parse(const Ref<SceneObject>& transform) {
    // Helicopters have no tracks, so their pieces of that module are named "shield".
    static const std::map<std::string, ModuleType> kinds{{"armour", ModuleType::Armor},      {"armor", ModuleType::Armor},
                                                         {"engine", ModuleType::Engine},     {"gun", ModuleType::Cannon},
                                                         {"recharge", ModuleType::Reloader}, {"shield", ModuleType::Tracks}};
    std::vector<std::string> parts;
    std::istringstream name(transform->name);
    for (std::string part; std::getline(name, part, '_');) parts.push_back(part);
    if (parts.size() < 4 || !kinds.contains(parts[1])) return {};

    const int id = std::toupper(static_cast<unsigned char>(parts[3][0])) - 'A' + 1;
    if (id < 1 || id > VISUAL_MODULES_AMOUNT) return {};
    return Module{.type = kinds.at(parts[1]), .id = id, .sceneObject = transform};
}

int Module::Level(int vehicleId) const {
    const auto vehicle = GameData::vehicleInfos.find(vehicleId);
    if (vehicle == GameData::vehicleInfos.end()) return 0;
    const auto& highest = vehicle->second->moduleUpgradesMaxLevel;
    return highest.contains(type) ? highest.at(type) * id / VISUAL_MODULES_AMOUNT : 0;
}

bool Module::CheckOwnship(int vehicleId) const {
    const auto owned = ProfileInfo::vehicleUpgrades.find(vehicleId);
    return owned != ProfileInfo::vehicleUpgrades.end() && owned->second->GetModuleLevel(type) >= Level(vehicleId);
}

void Module::SetOutline(bool enabled) {
    const auto renderer = sceneObject->Get<SceneRenderer>();
    if (!renderer || renderer->sharedMaterials.empty() || enabled == bool(cachedOutlineMaterial)) return;
    Shared<Material>& material = renderer->sharedMaterials.front();
    if (!enabled) {
        material = std::exchange(cachedDefaultMaterial, {});
        cachedOutlineMaterial = {};
        return;
    }

    // The outline's shader doesn't support camouflage, so use the camouflage's first colour.
    cachedDefaultMaterial = material;
    cachedOutlineMaterial = Shared<Material>::Make(Shader::Define(OUTLINE_SHADER, Shader::Surface::Lit, /*outlined=*/true));
    cachedOutlineMaterial->CopyPropertiesFrom(*cachedDefaultMaterial);
    if (cachedDefaultMaterial->Has("_MaskTex")) cachedOutlineMaterial->Colour("_Color", cachedDefaultMaterial->Colour("_Color1"));
    cachedOutlineMaterial->Colour("_OutlineColor", OUTLINE_COLOR);
    cachedOutlineMaterial->Float("_Outline", OUTLINE_WIDTH);
    material = cachedOutlineMaterial;
}

void Module::SetOutlineAlpha(float alpha) {
    if (!cachedOutlineMaterial) return;
    cachedOutlineMaterial->Colour("_OutlineColor", {OUTLINE_COLOR.r, OUTLINE_COLOR.g, OUTLINE_COLOR.b, alpha});

    // The hull may be the same orange, and it hides most of a plate's outline. That is why the piece itself glows, too.
    const Colour own = cachedDefaultMaterial->Colour(cachedDefaultMaterial->Has("_MaskTex") ? "_Color1" : "_Color");
    constexpr float strength = 3;  // of the glow: it outshines the piece's own colour
    const Colour glow{own.r * OUTLINE_COLOR.r * strength, own.g * OUTLINE_COLOR.g * strength, own.b * OUTLINE_COLOR.b * strength, own.a};
    cachedOutlineMaterial->Colour("_Color", Lerp(own, glow, alpha));
}
