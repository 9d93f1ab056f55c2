#pragma once

#include "engine/objects/SceneObject.h"

// Flying vehicles fight hundreds of metres apart, where they would only be specks. So they are drawn larger the farther away they are,
// though still smaller than nearby. Only the picture grows: shots and collisions use the hull's true size.
class LargerFromAfar : public Component {
public:
    // Runs before other components, so that they find the true size. The hull only grows in EachFrameLate, once the flight camera has
    // moved.
    static constexpr int frameOrder = -1;

    float trueUntil = 60;     // metres from the camera within which it has its true size
    float growth = 0.75f;     // 0: none; 1: it never looks smaller than at that distance
    float most = 3.5f;        // times its true size
    Ref<SceneObject> shield;  // grows with the hull, unless it is a part of it

    void WhenWoken() override;
    void EachPhysicsStep() override { Grow(1); }
    void EachFrame() override { Grow(1); }
    void EachFrameLate() override;

private:
    void Grow(float times);
    Ref<SceneObject> hull;
    Vec3 ownScale;
};
