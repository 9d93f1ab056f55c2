#pragma once

#include "engine/drawing/chip/Texture.h"

// The textures in which all letters lie. They fill while texts are drawn, and begin anew when there are too many.
namespace GlyphSheets {
struct Place {
    Texture* texture;
    int x, y;
};
inline constexpr int Side = 1024;

Place Take(int width, int height);  // room that nobody else has; `texture` is none for what is larger than a sheet

// Empties the sheets when there are too many, and when the screen has changed its size, and so that of letters. What was drawn with them
// must be on the screen by then.
void BeginFrame();
extern int generation;  // grows when they are emptied: earlier places are void
}
