#pragma once

#include <vector>

#include "game/vehicles/flying/Aileron.h"

class AircraftController;
class Propeller;

// Animates the warplane on the same object: its propellers, and on the player's own plane also the control surfaces and a shaking hull.
class AircraftAnimationController : public Component {
public:
    static constexpr float SHAKING_RATIO = 0.000125f;           // metres of shaking for each metre a second of speed
    static constexpr float STEERING_SMOOTHNESS_RATIO = 0.125f;  // share of the remaining way that the surfaces move in a physics step

    void Receive();        // called in each physics step
    void RestoreValues();  // puts the hull back in place; needs an AircraftController on the object
    void SpinPropeller(float value);
    void TurnAilerons(Aileron::Steering steering, float value);

    void BeforeFirstFrame() override;

private:
    Ref<AircraftController> aircraftController;
    std::vector<Ref<Aileron>> ailerons;
    std::vector<Ref<Propeller>> propellers;
    float requiredVerticalTurnValue = 0, requiredHorizontalTurnValue = 0;  // where the stick is
    float currentVerticalTurnValue = 0, currentHorizontalTurnValue = 0;    // where the surfaces are
    Vec3 initialBodyLocalPosition;
};
