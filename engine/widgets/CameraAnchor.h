#pragma once

#include "engine/sprites/Anchor.h"
#include "engine/widgets/InterfaceCamera.h"

// Keeps its object at a corner, an edge or the middle of what a camera shows. Without a camera it does nothing.
class CameraAnchor : public Component {
public:
    ::Anchor anchor = Anchor::MiddleCenter;
    Vec2 offset;
    bool keepSize = false;  // the object grows on narrow screens, which show the interface smaller, so that fingers still hit it
    Ref<InterfaceCamera> camera;

    void Place();  // at once; it also happens each frame

    void WhenEnabled() override { Place(); }
    void BeforeFirstFrame() override { Place(); }
    void EachFrameLate() override { Place(); }
};
