#pragma once

#include "engine/sprites/Anchor.h"
#include "engine/widgets/InterfaceCamera.h"

// Keeps its object at a corner, an edge or the middle of what a camera shows. Without a camera it does nothing.
class CameraAnchor : public Component {
public:
    ::Anchor anchor = Anchor::MiddleCenter;
    Vec2 offset;
    bool keepSize = false;  // narrow screens show the interface smaller; what stands here grows, so that fingers still hit it
    Ref<InterfaceCamera> camera;

    void Place();  // now; it also does so each frame

    void WhenEnabled() override { Place(); }
    void BeforeFirstFrame() override { Place(); }
    void EachFrameLate() override { Place(); }
};
