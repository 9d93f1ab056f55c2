#pragma once

#include "engine/sprites/Anchor.h"
#include "engine/sprites/InterfaceCamera.h"

// Keeps its object at a corner, an edge or the middle of what a camera shows. Without a camera it does nothing.
class CameraAnchor : public Component {
public:
    ::Anchor anchor = Anchor::MiddleCenter;
    Vec2 offset;
    Ref<InterfaceCamera> camera;

    void Place();  // now; it also does so each frame

    void WhenEnabled() override { Place(); }
    void BeforeFirstFrame() override { Place(); }
    void EachFrameLate() override { Place(); }
};
