#pragma once

#include "engine/animation/Curve.h"
#include "game/vehicles/gear/Wheel.h"

// A wheel whose ray changes its length with the time that the tank has been in the air. No template has such wheels yet, and no tank
// calls ReloadMutationLevel.
class SmartWheelDV : public Wheel {
public:
    Curve mutationOverTimeWithoutGroun;  // share of the ray's length, over seconds

    float CalulateRayCastLenght() override;

    // Spare: nothing calls these.
    void CalculateMutationLevel(float secondsWithoutGround) { mutationLevel = mutationOverTimeWithoutGroun.At(secondsWithoutGround); }

private:
    float mutationLevel = 0;  // until it is calculated, the ray has no length
};

namespace SmartWheelDVExtensions {
// Spare: nothing calls these.
void ReloadMutationLevel(const std::vector<Ref<SmartWheelDV>>& wheels, float secondsWithoutGround);
}
