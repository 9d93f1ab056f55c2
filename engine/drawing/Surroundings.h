#pragma once

#include <vector>

#include "engine/models/PackedColour.h"
#include "engine/objects/Shared.h"

class Material;

// Light and air of a scene.
struct Surroundings {
    struct Lamp {
        Vec3 at;
        float range;
        Colour colour;
        float brightness;
    };

    Vec3 toSun = Vec3{-0.62f, 0.62f, -0.30f}.Normalised();
    Colour sun = FromHex(0xFFEED3);  // its light, times sunBrightness
    float sunBrightness = 1.15f;
    Colour above = FromHex(0x9FC4E8), below = FromHex(0x7D6E50);  // ambient light from the sky and from the ground, times `ambient`
    float ambient = 0.75f;
    bool hasGround = true;  // below the horizon, the sky has the colour `below`; in space, it goes on
    Colour horizon = FromHex(0xB5C9D6), zenith = FromHex(0x2666A7);  // distant things fade into the horizon

    // Fog begins `fogStart` metres away. It halves what can be seen every 1 / `fogDensity` metres, until it hides the share `mostFog`.
    float fogDensity = 0.006f, fogStart = 25, mostFog = 0.92f;

    Shared<Material> sky;     // its "_Cube" holds the clouds, "_Color" tints and "_Rotation" turns them; none: a clear sky
    std::vector<Lamp> lamps;  // only the four nearest to the camera shine
};
