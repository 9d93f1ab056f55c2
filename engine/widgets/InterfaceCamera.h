#pragma once

#include <vector>

#include "engine/math/Rect.h"
#include "engine/objects/Component.h"

// Shows sprites and texts from anywhere in the scene. All cameras see the same area: a rectangle of 1920 by 1080 units with its lower left
// corner at 0,0, and whatever else the shape of the screen has room for.
class InterfaceCamera : public Component {
public:
    static constexpr Vec2 NativeSize{1920, 1080};

    int order = 0;            // higher ones draw later and get touches first
    bool wakesInput = false;  // while it shows, items react even if Widgets::inputOn is off: for a sheet that covers all others
    Ref<SceneObject> shows;   // only what is below this object, which no other camera shows then; none: everything else

    static Ref<InterfaceCamera> Main();  // of the cameras that show everything else, the last that woke
    static std::vector<Ref<InterfaceCamera>> All();

    Rect ScreenExtents() const;  // what is visible, in world coordinates

    // Viewport: 0..1 from the picture's lower left corner. Screen: pixels from the screen's lower left corner.
    Vec3 WorldToViewport(Vec3 world) const;
    Vec3 ViewportToWorld(Vec3 viewport) const;
    Vec2 WorldToScreen(Vec3 world) const;
    Vec3 ScreenToWorld(Vec2 pixel) const;

    bool IsShowing() const;

    void WhenWoken() override;
    void WhenDestroyed() override;
};
