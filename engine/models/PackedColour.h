#pragma once

#include <cstdint>

#include "engine/math/Maths.h"

// A vertex colour, one byte per channel.
struct PackedColour {
    uint8_t r = 255, g = 255, b = 255, a = 255;

    static PackedColour From(Colour c) { return {Byte(c.r), Byte(c.g), Byte(c.b), Byte(c.a)}; }

    // Sprites and particles blend premultiplied colours.
    static PackedColour Premultiplied(Colour c) { return {Byte(c.r * c.a), Byte(c.g * c.a), Byte(c.b * c.a), Byte(c.a)}; }

    // Adds its light to whatever is behind it.
    static PackedColour Glowing(Colour c) { return {Byte(c.r * c.a), Byte(c.g * c.a), Byte(c.b * c.a), 0}; }

    bool operator==(const PackedColour&) const = default;

private:
    static uint8_t Byte(float v) { return uint8_t(Clamp01(v) * 255 + 0.5f); }
};

constexpr Colour FromHex(unsigned rgb) {
    return {float(rgb >> 16 & 255) / 255, float(rgb >> 8 & 255) / 255, float(rgb & 255) / 255, 1};
}
