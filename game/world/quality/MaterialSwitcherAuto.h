#pragma once

#include "game/world/quality/MaterialSwitcher.h"

// Gives its mesh the material for the graphics level that the player has chosen, and for each that he chooses later. The mesh comes from
// the scene with the lowest level's material.
class MaterialSwitcherAuto : public Component {
public:
    std::vector<MaterialSwitcher::Setting> settings;

    void Switch();

    void WhenWoken() override;
    void WhenEnabled() override { Switch(); }

private:
    GraphicsLevel currentGraphicsLevel = GraphicsLevel::lowQuality;
};
