#pragma once

#include "engine/objects/Component.h"

// Hides its object, such as a tree, where it would stand on a road of the StandsOnGround among its parents.
class KeepsOffRoads : public Component {
public:
    void WhenWoken() override;
};
