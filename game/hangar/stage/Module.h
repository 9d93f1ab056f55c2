#pragma once

#include <optional>

#include "engine/objects/SceneObject.h"
#include "engine/objects/Shared.h"
#include "game/hangar/armory/ModuleType.h"

class Material;

// A piece of a vehicle's model that shows from some level of a module on: a plate of armour, a muzzle brake.
struct Module {
    static constexpr int VISUAL_MODULES_AMOUNT = 5;  // pieces that a kind may have
    static constexpr float OUTLINE_WIDTH = 0.16f;    // 13 pixels of 1080 lines, from where the hangar's camera stands
    static constexpr const char* OUTLINE_SHADER = "Mobile/Diffuse - ColoredMask AlphaMaskNoAlpha Outline";
    static constexpr Colour OUTLINE_COLOR{0.92f, 0.54f, 0.16f, 1};

    ModuleType type = ModuleType::None;
    int id = 0;  // among the pieces of its kind, from 1
    Ref<SceneObject> sceneObject;
    Shared<Material> cachedDefaultMaterial, cachedOutlineMaterial;  // while it is outlined

    // By its name: "DV_gun_piece_B" is the second piece of the cannon. None for any other object.
    static std::optional<Module> Parse(const Ref<SceneObject>& transform);

    int Level(int vehicleId) const;          // from which it shows
    bool CheckOwnship(int vehicleId) const;  // the player has that vehicle, and on it that level

    void SetActive(bool active) { sceneObject->Active(active); }
    void SetOutline(bool enabled);
    void SetOutlineAlpha(float alpha);
};
