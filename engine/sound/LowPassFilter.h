#pragma once

#include "engine/objects/Component.h"

// Muffles the sounds of its object: what is higher than the cut-off is hardly heard.
class LowPassFilter : public Component {
public:
    static constexpr float open = 22000;  // Hz; muffles nothing
    float cutoffFrequency = 5000;         // Hz
};
