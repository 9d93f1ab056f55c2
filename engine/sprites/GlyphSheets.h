#pragma once

#include "engine/drawing/chip/Texture.h"

// The textures that cache all drawn letters. They fill up while texts are drawn, and are emptied when there are too many.
namespace GlyphSheets {
struct Place {
    Texture* texture;
    int x, y;
};
inline constexpr int Side = 1024;

Place Take(int width, int height);  // reserves room for a letter; `texture` is null if it is larger than a sheet

// Empties the sheets if there are too many, or if the screen's size has changed, and with it the letters' sizes. Everything that was drawn
// with them must be on the screen by then.
void BeginFrame();
extern int generation;  // grows when the sheets are emptied, which makes earlier places invalid
}
