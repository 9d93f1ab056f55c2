#pragma once

#include "engine/drawing/Veils.h"
#include "engine/drawing/View.h"
#include "engine/objects/Component.h"
#include "engine/objects/Shared.h"

class Material;

// Shows the scene from where its object stands, looking along z.
class Camera : public Component {
public:
    float fieldOfView = 50;  // degrees from the lower to the upper edge
    bool orthographic = false;
    float halfHeight = 5;  // of an orthographic camera's view
    float nearest = 0.3f, farthest = 1000;
    int depth = 0;  // cameras with a higher value draw later, over the others
    ::View::Background background = ::View::Background::Sky;
    Colour backgroundColour{0, 0, 0, 1};
    Rect screen = Rect::Unit;   // the part (0..1) of the game's picture that it fills
    uint32_t hiddenLayers = 0;  // a bit each, see Layers
    ::View::Clearing things;    // near things that turn to glass as a whole, so that they don't fill the picture
    ::View::Clearing lens;      // near things of which only the part right in front of the camera turns to glass
    ::View::Subject subject;    // the main thing in the picture, which nothing may hide
    Veils veils;
    Shared<Material> imagePass;  // if set, the finished picture is drawn through this material; see ImagePass

    static Ref<Camera> Main();  // the shown camera on an object tagged "MainCamera"; none if there is none

    float Aspect() const;  // width divided by height of its picture
    ::View View() const;

    // Viewport: 0..1 from the lower left corner of the camera's picture. Screen: pixels from the lower left corner of the screen. z is the
    // distance in front of the camera, negative behind it.
    Vec3 WorldToViewport(Vec3 world) const { return View().ToViewport(world); }
    Vec3 ViewportToWorld(Vec3 viewport) const { return View().FromViewport(viewport); }
    Vec3 WorldToScreen(Vec3 world) const;
    Vec3 ScreenToWorld(Vec3 screen) const;

    bool Shows(Vec3 world, float margin) const;  // in its picture, at least `margin` (a share of it) from the edges

    void WhenEnabled() override;
    void WhenDisabled() override;
};
