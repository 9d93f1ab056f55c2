#pragma once

#include "game/world/quality/MaterialSwitcher.h"

// Gives its mesh the material for the player's graphics level, and follows its changes. In the scene, the mesh has the
// lowest level's material.
class MaterialSwitcherAuto : public Component {
public:
    std::vector<MaterialSwitcher::Setting> settings;

    void Switch();

    void WhenWoken() override;
    void WhenEnabled() override { Switch(); }

private:
    GraphicsLevel currentGraphicsLevel = GraphicsLevel::lowQuality;
};
