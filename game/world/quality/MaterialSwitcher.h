#pragma once

#include <vector>

#include "engine/objects/Component.h"
#include "engine/objects/Shared.h"
#include "game/world/quality/GraphicsLevel.h"

class Material;
class SceneRenderer;

// A material for each graphics level, for the mesh on its object. The QualityManager tells it when to switch.
class MaterialSwitcher : public Component {
public:
    struct Setting {
        GraphicsLevel minGraphicsLevel = GraphicsLevel::lowQuality;
        Shared<Material> material;
    };
    std::vector<Setting> settings;

    // Gives the renderer the best material that the level allows; with none it keeps its own.
    static void Apply(const std::vector<Setting>& settings, GraphicsLevel graphicsLevel, SceneRenderer& renderer);

    void Switch(GraphicsLevel graphicsLevel);
};
