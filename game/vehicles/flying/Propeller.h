#pragma once

#include "engine/math/Vec.h"
#include "engine/objects/Component.h"

// A warplane's propeller: turned by the plane's speed, or idling by itself as in the hangar.
class Propeller : public Component {
public:
    static constexpr float SPIN_RATIO = 0.8f;  // degrees a call, for each metre a second that is passed to Rotate

    bool inverseSpinning = false;
    bool idleSpinning = false;
    float idleSpeed = 800;  // so it turns by idleSpeed * SPIN_RATIO degrees a second
    Vec3 axis{0, 0, 1};     // in its local space

    void Rotate(float value);  // the plane calls it in each physics step, with its speed

    void EachFrame() override;
};
