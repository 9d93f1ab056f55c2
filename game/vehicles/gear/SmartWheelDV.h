#pragma once

#include "engine/animation/Curve.h"
#include "game/vehicles/gear/Wheel.h"

// Spare: no template has such wheels. The length of their ray changes with the time that the tank has been in the air.
class SmartWheelDV : public Wheel {
public:
    Curve mutationOverTimeWithoutGroun;  // share of the ray's length, over seconds

    float CalulateRayCastLenght() override;

    void CalculateMutationLevel(float secondsWithoutGround) { mutationLevel = mutationOverTimeWithoutGroun.At(secondsWithoutGround); }

private:
    float mutationLevel = 0;  // until it is calculated, the ray has no length
};

namespace SmartWheelDVExtensions {
// Spare: nothing calls these.
void ReloadMutationLevel(const std::vector<Ref<SmartWheelDV>>& wheels, float secondsWithoutGround);
}
