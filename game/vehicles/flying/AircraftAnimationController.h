#pragma once

#include <vector>

#include "game/vehicles/flying/Aileron.h"

class AircraftController;
class Propeller;

// Animates the warplane on its object: turns its propellers, and for the player's own plane also moves the control surfaces and shakes the
// hull.
class AircraftAnimationController : public Component {
public:
    static constexpr float SHAKING_RATIO = 0.000125f;           // metres for each metre a second
    static constexpr float STEERING_SMOOTHNESS_RATIO = 0.125f;  // share of their way that the surfaces go in a step

    void Receive();        // called each physics step: moves everything on
    void RestoreValues();  // puts the hull back where it was built; needs an AircraftController on the object
    void SpinPropeller(float value);
    void TurnAilerons(Aileron::Steering steering, float value);

    void BeforeFirstFrame() override;

private:
    Ref<AircraftController> aircraftController;
    std::vector<Ref<Aileron>> ailerons;
    std::vector<Ref<Propeller>> propellers;
    float requiredVerticalTurnValue = 0, requiredHorizontalTurnValue = 0;  // the stick
    float currentVerticalTurnValue = 0, currentHorizontalTurnValue = 0;    // the surfaces
    Vec3 initialBodyLocalPosition;
};
