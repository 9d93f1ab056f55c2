#pragma once

#include <vector>

#include "engine/objects/Component.h"

class HelicopterController;
class Rotor;

// Drives the rotors of the helicopter on its object: the faster it flies, the faster they turn.
class HelicopterAnimationController : public Component {
public:
    std::vector<Ref<Rotor>> rotors;

    void Receive();  // each physics step, on every client
    void SpinRotors(float value);

    void WhenWoken() override;

private:
    Ref<HelicopterController> helicopterController;
};
