#pragma once

#include <string_view>

#include "engine/drawing/chip/Image.h"
#include "engine/math/Rect.h"

class Texture;

// Pictures that a formula paints better than a hand.
namespace PaintedPictures {

// Blots whose red, green and blue are the shares of the three camouflage colours. It repeats without a seam.
Image CamouflageMask(unsigned seed = 1);

// The six faces of a cube map side by side, with clouds that cover about so many percent of the sky.
Image Clouds(unsigned cover);

// The same with glowing gas, for a sky in space.
Image Nebula(unsigned seed);

// By the name under which materials ask for them, "camouflage1", "clouds40" and so on; others give an empty image.
Image Named(std::string_view name);

// All pictures of particles in one texture, so that smoke and fire are one draw call: "glow", "smoke", "spark", "ring", "fire", "clod".
const Texture& Particles();
Rect Particle(std::string_view name);      // its part of the texture; unknown names give "glow"
Vec2 ParticleOval(std::string_view name);  // outside this oval it is transparent; in shares of its width and height

}
