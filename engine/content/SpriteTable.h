#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/math/Vec.h"

// Where the sprites of one collection lie in its picture, and how large they are on the screen.
// In the resources: "Sprites/2x/HangarGui" of types "sprites" (this table) and "png" (the picture), and the same for "1x".
// Both give the same sizes. The picture's colours are premultiplied with alpha: upload its bytes as they are.
//
// Sizes are interface units (the screen is 1920 by 1080), y up, origin in the sprite's lower left corner.
struct SpriteTable {
    struct Sprite {
        std::string name;
        Vec2 size;                                       // as drawn by its author, with transparent rims
        Vec2 anchor{0.5f, 0.5f};                         // the point that stays in place, as share of the size
        Vec2 low, high;                                  // the part that has colour; only this is in the picture
        Vec2 textureLow, textureHigh;                    // where these two corners lie in the picture: 0..1, y = 0 is its top row
        float left = 0, right = 0, bottom = 0, top = 0;  // borders that a sliced sprite doesn't stretch
    };
    std::vector<Sprite> sprites;  // sorted by name
    int pictureWidth = 0, pictureHeight = 0;

    static SpriteTable Parse(std::string_view json);  // throws ContentError
    std::string Json() const;
    const Sprite* Find(std::string_view name) const;
};
