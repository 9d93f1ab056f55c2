#pragma once

#include "engine/drawing/PackedColour.h"

// Light and air of a scene.
struct Surroundings {
    Vec3 toSun = Vec3{-0.62f, 0.62f, -0.30f}.Normalised();
    Colour sun{1.15f, 0.989f, 0.759f};                                // linear light
    Colour skyAbove = FromHex(0x9FC4E8), ground = FromHex(0x8A7A58);  // the light that comes from everywhere
    float ambient = 0.75f;
    Colour horizon = FromHex(0xC3D8E6), zenith = FromHex(0x2F7FD0);
    float fogDensity = 0.006f, fogStart = 25, mostFog = 0.92f;
    bool sky = true;  // else the horizon's colour fills the background
};
