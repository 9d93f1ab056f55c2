#pragma once

#include "engine/objects/SceneObject.h"

// What flies is met hundreds of metres away, where its true size would be a speck. So it is drawn the larger the farther it is, and
// still looks smaller there than nearby. Only the picture grows: shots and whatever it touches meet the hull as it is.
class LargerFromAfar : public Component {
public:
    // In steps and frames it has its own size before others look. Late in the frame it grows once the flight camera has moved.
    static constexpr int frameOrder = -1;

    float trueUntil = 60;  // metres from the camera: so near it has its own size
    float growth = 0.75f;  // 0: none; 1: it looks nowhere smaller than there
    float most = 3.5f;     // times its own size

    void WhenWoken() override;
    void EachPhysicsStep() override { Grow(1); }
    void EachFrame() override { Grow(1); }
    void EachFrameLate() override;

private:
    void Grow(float times);
    Ref<SceneObject> hull;
    Vec3 ownScale;
};
