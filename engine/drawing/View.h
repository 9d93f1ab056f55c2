#pragma once

#include <cstdint>

#include "engine/base/Enum.h"
#include "engine/drawing/Matrix.h"
#include "engine/math/Rect.h"

// How a camera looks at the world.
struct View {
    INNER_ENUM(Background, Sky, Colour, Kept)  // Kept: what earlier cameras drew stays visible behind

    Pose camera;             // looks along its z axis
    float fieldOfView = 50;  // degrees from the lower to the upper edge
    bool orthographic = false;
    float halfHeight = 5;  // of what an orthographic camera sees
    float nearest = 0.3f, farthest = 1000;
    float aspect = 16 / 9.f;   // width divided by height
    Rect screen = Rect::Unit;  // the part of the screen that it fills
    Background background = Background::Sky;
    Colour backgroundColour{0, 0, 0, 1};

    // Things near the camera that turn to glass, so that they don't fill the picture.
    struct Clearing {
        float reach = 0;           // metres from the camera
        uint32_t layers = 0;       // the layers whose things it clears away, a bit each
        float largest = INFINITY;  // metres; larger things stay, such as a house

        bool Holds(const Box& thing, int layer, Vec3 eye) const;
    };
    Clearing things;  // these are glass as a whole; smoke within their `reach` is thin, too
    Clearing lens;    // of these, such as the edge of a roof, only the part right in front of the camera is glass

    // The main thing in the picture. Whatever hides it turns to glass as a whole, however large it is. Ground can't, because there is
    // nothing behind it. It sinks instead, with everything that stands on it, into a bowl that rises gently from the subject's feet.
    struct Subject {
        Vec3 middle;
        float radius = 0;     // metres; 0: there is no subject
        uint32_t own = 0;     // the layers of the subject itself, a bit each
        uint32_t layers = 0;  // the layers of things that may hide it
        uint32_t waters = 0;  // the layers of water in which it may stand: its part below the surface is seen through them
        Vec3 aim;             // what it aims at, which mustn't be hidden, either; zero: nothing
        Vec3 feet;
        Vec3 up = Vec3::Up;  // normal of the floor below the feet; that floor hides nothing
        float sunk = 0;      // how far the ground has sunk so far; 1 is all the way

        float SinksBy(Vec3 point, float ground) const;  // metres by which a point sinks if the ground there is at the height `ground`
    } subject;

    // Viewport: x and y are 0..1 from the lower left corner, z is the depth in metres. It is negative behind the camera, where the picture
    // is upside down.
    Vec3 ToViewport(Vec3 world) const;
    Vec3 FromViewport(Vec3 viewport) const;
    float HalfHeightAt(float depth) const;
    Matrix Projection() const;  // from the world to the coordinates that the graphics chip expects
};
