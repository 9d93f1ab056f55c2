#pragma once

#include "engine/objects/Component.h"

// Tilts its object, such as a wreck or a tent, to fit the nearest StandsOnGround above it. Upright, one side would hang in the air.
class LeansWithGround : public Component {
public:
    void WhenWoken() override;
};
