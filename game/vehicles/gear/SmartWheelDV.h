#pragma once

#include "engine/animation/Curve.h"
#include "game/vehicles/gear/Wheel.h"

// A wheel whose ray changes its length with the time that the tank has been in the air. No tank has any yet, nor would it tell them.
class SmartWheelDV : public Wheel {
public:
    Curve mutationOverTimeWithoutGroun;  // share of the ray's length, over seconds

    void CalculateMutationLevel(float secondsWithoutGround) { mutationLevel = mutationOverTimeWithoutGroun.At(secondsWithoutGround); }
    float CalulateRayCastLenght() override;

private:
    float mutationLevel = 0;
};

namespace SmartWheelDVExtensions {
void ReloadMutationLevel(const std::vector<Ref<SmartWheelDV>>& wheels, float secondsWithoutGround);
}
