#pragma once

#include <vector>

#include "engine/math/Vec.h"
#include "game/vehicles/looks/StickerKit.h"

// Spare: one part of a model for many decals, which are side by side in its texture.
class StickerKitHV : public StickerKit {
public:
    struct StickerOffset {
        int id = 0;
        Vec2 value;
    };
    std::vector<StickerOffset> offsets;

    void TryActivate(int stickerId) override;
};
