#pragma once

#include "engine/objects/Component.h"

// Hides its object, such as a tree, if it would stand on a road of the nearest StandsOnGround above it.
class KeepsOffRoads : public Component {
public:
    void WhenWoken() override;
};
