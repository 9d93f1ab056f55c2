#pragma once

#include "engine/objects/Component.h"

// Its object, such as a wreck or a tent, leans as the ground of the StandsOnGround among its parents does. Upright, one side of it would
// hang in the air.
class LeansWithGround : public Component {
public:
    void WhenWoken() override;
};
