#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/math/Vec.h"

// Where each sprite of a collection lies in the collection's picture, and how large it is on the screen.
// In the resources, a collection consists of this table, "Sprites/HangarGui" of type "sprites", and of the same picture in two sizes,
// "Sprites/2x/HangarGui" and, half as large, "Sprites/1x/HangarGui", both of type "png". The table serves both.
// The pictures' colours are premultiplied by alpha, so upload their bytes as they are.
struct SpriteTable {
    struct Sprite {
        std::string name;
        Vec2 size;                // in interface units; the screen has 1920 by 1080 of them
        Vec2 anchor{0.5f, 0.5f};  // the point that stays in place, as a fraction of the size from the lower left corner
        Vec2 textureLow;          // the sprite's lower left corner in the picture: 0..1, y = 0 is the picture's top row
        Vec2 textureHigh;         // its upper right corner
        float left = 0, right = 0, bottom = 0, top = 0;  // borders that keep their size when a sliced sprite is stretched
    };
    std::vector<Sprite> sprites;  // sorted by name

    static SpriteTable Parse(std::string_view json);  // throws ContentError
    std::string Json() const;
    const Sprite* Find(std::string_view name) const;
};
