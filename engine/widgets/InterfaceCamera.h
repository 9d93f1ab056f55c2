#pragma once

#include <vector>

#include "engine/math/Rect.h"
#include "engine/objects/Component.h"

// Shows sprites and texts, wherever in a scene they stand. All cameras see the same place: a rectangle of 1920 by 1080
// units whose lower left corner is 0,0, and beyond it what the shape of the screen has room for.
class InterfaceCamera : public Component {
public:
    static constexpr Vec2 NativeSize{1920, 1080};

    int order = 0;            // higher ones draw later and get touches first
    bool wakesInput = false;  // while it shows, items hear even with Widgets::inputOn off: for a sheet that covers all others
    Ref<SceneObject> shows;   // only what stands below it, which then no other camera shows; none: all the rest

    static Ref<InterfaceCamera> Main();  // the scene's: the last that woke of those that show the rest
    static std::vector<Ref<InterfaceCamera>> All();

    Rect ScreenExtents() const;  // what is visible, in the world

    // Viewport: 0..1 from the lower left corner of the picture. Screen: pixels from that of the screen.
    Vec3 WorldToViewport(Vec3 world) const;
    Vec3 ViewportToWorld(Vec3 viewport) const;
    Vec2 WorldToScreen(Vec3 world) const;
    Vec3 ScreenToWorld(Vec2 pixel) const;

    bool IsShowing() const;

    void WhenWoken() override;
    void WhenDestroyed() override;
};
