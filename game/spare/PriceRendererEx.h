#pragma once

#include <vector>

#include "game/gui/labels/PriceRenderer.h"

// Spare: a price with extra sprites for each currency.
class PriceRendererEx : public PriceRenderer {
public:
    std::vector<Ref<BaseSprite>> goldSprites, silverSprites;

    void UpdateElements() override;
};
