#pragma once

#include "engine/math/Vec.h"
#include "engine/objects/Component.h"
#include "engine/objects/Shared.h"

class Material;

// Spare: sweeps a glowing band over everything that its camera sees, from near to far, again and again.
class ScanTest : public Component {
public:
    float intensity = 1;
    float distance = 1;  // metres from the camera to the band
    float size = 5;      // metres from its middle to its edge
    Colour ScanColor{1, 0, 0, 1};

    void WhenWoken() override;
    void WhenEnabled() override;
    void WhenDisabled() override;
    void EachFrameLate() override;

private:
    Shared<Material> material;
};
