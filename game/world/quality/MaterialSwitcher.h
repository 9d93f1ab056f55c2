#pragma once

#include <vector>

#include "engine/objects/Component.h"
#include "engine/objects/Shared.h"
#include "game/options/GraphicsLevel.h"

class Material;
class SceneRenderer;

// Holds a material for each graphics level, for the mesh on its object. QualityManager tells it when to switch.
class MaterialSwitcher : public Component {
public:
    struct Setting {
        GraphicsLevel minGraphicsLevel = GraphicsLevel::lowQuality;
        Shared<Material> material;
    };
    std::vector<Setting> settings;

    // Gives the renderer the best material that the level allows. If there is none, the renderer keeps its own.
    static void Apply(const std::vector<Setting>& settings, GraphicsLevel graphicsLevel, SceneRenderer& renderer);

    void Switch(GraphicsLevel graphicsLevel);
};
