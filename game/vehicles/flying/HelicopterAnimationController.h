#pragma once

#include <vector>

#include "engine/objects/Component.h"

class HelicopterController;
class Rotor;

// Turns the rotors of the helicopter on the same object: the faster it flies, the faster they turn.
class HelicopterAnimationController : public Component {
public:
    std::vector<Ref<Rotor>> rotors;

    void Receive();  // each physics step, on every device
    void SpinRotors(float value);

    void WhenWoken() override;

private:
    Ref<HelicopterController> helicopterController;
};
