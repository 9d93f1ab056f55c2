#pragma once

#include "engine/objects/Component.h"

// Muffles the sounds of its object above the cut-off frequency.
class LowPassFilter : public Component {
public:
    static constexpr float open = 22000;  // Hz; muffles nothing
    float cutoffFrequency = 5000;         // Hz
};
