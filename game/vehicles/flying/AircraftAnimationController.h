#pragma once

#include <vector>

#include "game/vehicles/flying/Aileron.h"

class AircraftController;
class Propeller;

// Moves the parts of the warplane on its object: propellers, and on the player's own the control surfaces and a tremble of the hull.
class AircraftAnimationController : public Component {
public:
    static constexpr float SHAKING_RATIO = 0.000125f;           // metres for each metre a second
    static constexpr float STEERING_SMOOTHNESS_RATIO = 0.125f;  // share of their way that the surfaces go in a step

    void Receive();        // called each physics step: moves everything on
    void RestoreValues();  // the hull is where it was built. Receive calls it, and has seen that there is a hull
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
