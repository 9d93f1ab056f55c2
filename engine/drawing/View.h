#pragma once

#include <cstdint>

#include "engine/data/Enum.h"
#include "engine/drawing/Matrix.h"
#include "engine/math/Rect.h"

// How a camera looks at the world.
struct View {
    INNER_ENUM(Background, Sky, Colour, Kept)  // Kept: over what earlier cameras drew

    Pose camera;             // looks along its z axis
    float fieldOfView = 50;  // degrees from the lower to the upper edge
    bool orthographic = false;
    float halfHeight = 5;  // of what an orthographic camera sees
    float nearest = 0.3f, farthest = 1000;
    float aspect = 16 / 9.f;   // width by height
    Rect screen = Rect::Unit;  // the part of the screen that it fills
    Background background = Background::Sky;
    Colour backgroundColour{0, 0, 0, 1};

    // What is so near turns to glass, so that it hides nothing.
    struct Clearing {
        float reach = 0;           // metres
        uint32_t layers = 0;       // of what it clears away
        float largest = INFINITY;  // metres wide; a house stays, and a tree doesn't

        bool Holds(const Box& thing, int layer, Vec3 eye) const;
    };
    Clearing things;  // each is glass as a whole; smoke before that reach is thin
    Clearing lens;    // what is right before it, like the edge of a roof: glass only there

    // What the picture is about: whatever hides it, however large, is glass as a whole. Ground can't be, for nothing is behind it: it goes
    // down into a bowl that rises gently from the subject's feet, and takes along what stands on it.
    struct Subject {
        Vec3 middle;
        float radius = 0;     // metres; 0: there is none
        uint32_t own = 0;     // layers: of itself
        uint32_t layers = 0;  // of what may hide it
        uint32_t waters = 0;  // of those in which it may stand: what of it is under water is seen through them
        Vec3 aim;             // what it looks at mustn't be hidden either; zero: nothing
        Vec3 feet;
        Vec3 up = Vec3::Up;  // from the floor below them, which hides nothing
        float sunk = 0;      // how far the ground has gone down: 1 is all the way

        float SinksBy(Vec3 point, float ground) const;  // metres, when the ground lies so high there
    } subject;

    // Viewport: x and y 0..1 from the lower left corner, z the depth in world units: negative behind the
    // camera, where the picture stands on its head.
    Vec3 ToViewport(Vec3 world) const;
    Vec3 FromViewport(Vec3 viewport) const;
    float HalfHeightAt(float depth) const;
    Matrix Projection() const;  // from the world to what the graphics chip takes
};
