#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/math/Vec.h"

// Where the sprites of one collection lie in its picture, and how large they are on the screen.
// In the resources a collection is "Sprites/HangarGui" of type "sprites" (this table) and "Sprites/2x/HangarGui" and
// "Sprites/1x/HangarGui" of type "png": the same picture, the latter at half the size. The table serves both.
// The pictures' colours are premultiplied with alpha: upload their bytes as they are.
struct SpriteTable {
    struct Sprite {
        std::string name;
        Vec2 size;                // in interface units, of which the screen has 1920 by 1080
        Vec2 anchor{0.5f, 0.5f};  // the point that stays in place, as share of the size from the lower left corner
        Vec2 textureLow;          // where the sprite's lower left corner lies in the picture: 0..1, y = 0 is the picture's top row
        Vec2 textureHigh;         // the place of its upper right corner
        float left = 0, right = 0, bottom = 0, top = 0;  // borders that keep their size when a sliced sprite grows
    };
    std::vector<Sprite> sprites;  // sorted by name

    static SpriteTable Parse(std::string_view json);  // throws ContentError
    std::string Json() const;
    const Sprite* Find(std::string_view name) const;
};
