#pragma once

#include "engine/objects/Component.h"

// Makes the texture on its object flow: clouds, falling water.
class Move_sky : public Component {
public:
    float scroolSpeed = 0.2f;  // texture heights a second

    void EachFrame() override;
};
