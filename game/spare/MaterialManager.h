#pragma once

#include "engine/objects/Component.h"
#include "engine/objects/Shared.h"

class Material;

// Spare: keeps materials that code registers, until the next scene with a manager begins.
class MaterialManager : public Component {
public:
    static void RegisterMaterial(Shared<Material> material);

    void WhenWoken() override;
};
