#pragma once

#include <cstdint>

#include "engine/base/Enum.h"
#include "engine/drawing/Matrix.h"
#include "engine/math/Rect.h"

// How a camera looks at the world.
struct View {
    INNER_ENUM(Background, Sky, Colour, Kept)  // Kept: what earlier cameras drew stays behind it

    Pose camera;             // looks along its z axis
    float fieldOfView = 50;  // degrees from the lower to the upper edge
    bool orthographic = false;
    float halfHeight = 5;  // of what an orthographic camera sees
    float nearest = 0.3f, farthest = 1000;
    float aspect = 16 / 9.f;   // width by height
    Rect screen = Rect::Unit;  // the part of the screen that it fills
    Background background = Background::Sky;
    Colour backgroundColour{0, 0, 0, 1};

    // Things near the camera that turn to glass, so that they don't fill the picture.
    struct Clearing {
        float reach = 0;           // metres from the camera
        uint32_t layers = 0;       // a bit for each layer whose things it clears away
        float largest = INFINITY;  // metres wide: wider things stay, such as a house

        bool Holds(const Box& thing, int layer, Vec3 eye) const;
    };
    Clearing things;  // these are glass as a whole; smoke within their `reach` is thin, too
    Clearing lens;    // of these only the part right before the camera is glass, such as the edge of a roof

    // What the picture is about: whatever hides it, however large, is glass as a whole. Ground can't be, for nothing is behind it: it sinks
    // into a bowl that rises gently from the subject's feet, and takes along what stands on it.
    struct Subject {
        Vec3 middle;
        float radius = 0;     // metres; 0: there is no subject
        uint32_t own = 0;     // a bit for each layer: those of the subject itself
        uint32_t layers = 0;  // those of what may hide it
        uint32_t waters = 0;  // those of waters in which it may stand: its part below the surface is seen through them
        Vec3 aim;             // what it looks at mustn't be hidden either; zero: nothing
        Vec3 feet;
        Vec3 up = Vec3::Up;  // square to the floor below the feet; that floor hides nothing
        float sunk = 0;      // how far the ground has sunk by now: 1 is all the way

        float SinksBy(Vec3 point, float ground) const;  // metres by which a point sinks where the ground lies so high
    } subject;

    // Viewport: x and y 0..1 from the lower left corner, z the depth in world units: negative behind the
    // camera, where the picture stands on its head.
    Vec3 ToViewport(Vec3 world) const;
    Vec3 FromViewport(Vec3 viewport) const;
    float HalfHeightAt(float depth) const;
    Matrix Projection() const;  // from the world to what the graphics chip takes
};
