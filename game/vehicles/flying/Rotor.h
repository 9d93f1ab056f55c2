#pragma once

#include "engine/base/Enum.h"
#include "engine/math/Vec.h"
#include "engine/objects/Component.h"

// Spins its object about one of its own axes: slowly by itself, or as fast as it is driven.
class Rotor : public Component {
public:
    INNER_ENUM(TurnAxis, X, Y, Z)
    static constexpr float MIN_SPIN_SPEED = 576,
                           MAX_SPIN_SPEED = 1008.00006f;  // degrees a second while it is driven; 1008, apart from a rounding error
    static constexpr float IDLE_SPIN_RATIO = 0.25f;       // of MIN_SPIN_SPEED

    bool inverseSpinning = false;
    bool idleSpinning = false;  // turns by itself in each frame
    TurnAxis turnOver = TurnAxis::X;
    float spinRatio = 1;  // multiplies all its speeds

    void Rotate();             // an idle step
    void Rotate(float value);  // a driven step: 0 for the lowest speed, 1 for the highest
    Vec3 GetAxisVector(TurnAxis axis) const;

    void EachFrame() override;

private:
    void Spin(float degreesASecond);
};
