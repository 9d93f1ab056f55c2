#pragma once

#include "game/world/quality/MaterialSwitcher.h"

// Like a MaterialSwitcher, but it follows the graphics level by itself. The scene gives its mesh the material of the lowest level.
class MaterialSwitcherAuto : public Component {
public:
    std::vector<MaterialSwitcher::Setting> settings;

    void Switch();

    void WhenWoken() override;
    void WhenEnabled() override { Switch(); }

private:
    GraphicsLevel currentGraphicsLevel = GraphicsLevel::lowQuality;
};
