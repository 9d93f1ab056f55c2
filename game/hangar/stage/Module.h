#pragma once

#include <optional>

#include "engine/objects/SceneObject.h"
#include "engine/objects/Shared.h"
#include "game/link/catalogue/ModuleType.h"

class Material;

// A piece of a vehicle's model, such as an armour plate or a muzzle brake, that appears when a module reaches a certain level.
struct Module {
    static constexpr int VISUAL_MODULES_AMOUNT = 5;  // the most pieces that a module may have
    static constexpr float OUTLINE_WIDTH = 0.16f;    // 13 pixels on a screen with 1080 lines, at the distance of the hangar's camera
    static constexpr const char* OUTLINE_SHADER = "Mobile/Diffuse - ColoredMask AlphaMaskNoAlpha Outline";
    static constexpr Colour OUTLINE_COLOR{0.92f, 0.54f, 0.16f, 1};

    ModuleType type = ModuleType::None;
    int id = 0;  // its number among the pieces of its module, from 1
    Ref<SceneObject> sceneObject;
    Shared<Material> cachedDefaultMaterial, cachedOutlineMaterial;  // set while it is outlined

    // Recognises a piece by its name: "DV_gun_piece_B" is the second piece of the cannon. Empty for any other object.
    static std::optional<Module> Parse(const Ref<SceneObject>& transform);

    int Level(int vehicleId) const;          // the module's level from which it is visible
    bool CheckOwnship(int vehicleId) const;  // whether the player has that vehicle, and the module at that level

    void SetActive(bool active) { sceneObject->Active(active); }
    void SetOutline(bool enabled);
    void SetOutlineAlpha(float alpha);
};
