#pragma once

#include <string_view>

#include "engine/drawing/chip/Image.h"
#include "engine/math/Rect.h"

class Texture;

// Pictures that are computed, not drawn by hand.
namespace PaintedPictures {

// Blots whose red, green and blue are the shares of the three camouflage colours. The picture repeats seamlessly.
Image CamouflageMask(unsigned seed = 1);

// The six faces of a cube map side by side, with clouds over about `cover` percent of the sky.
Image Clouds(unsigned cover);

// The same with glowing gas, for a sky in space.
Image Nebula(unsigned seed);

// Finds a picture by the name that materials use, such as "camouflage1" or "clouds40". Any other name gives an empty image.
Image Named(std::string_view name);

// All particle pictures in one texture, so that smoke and fire are one draw call: "glow", "smoke", "spark", "ring", "fire", "clod".
const Texture& Particles();
Rect Particle(std::string_view name);      // its part of the texture; unknown names give "glow"
Vec2 ParticleOval(std::string_view name);  // the picture is transparent outside this oval, given as shares of its width and height

}
