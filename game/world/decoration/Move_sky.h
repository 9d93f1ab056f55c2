#pragma once

#include "engine/objects/Component.h"

// Lets the picture on its object flow: clouds, falling water.
class Move_sky : public Component {
public:
    float scroolSpeed = 0.2f;  // heights of the picture a second

    void EachFrame() override;
};
