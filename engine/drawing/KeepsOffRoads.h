#pragma once

#include "engine/objects/Component.h"

// Of what is strewn on a StandsOnGround: where a road runs it is left out.
class KeepsOffRoads : public Component {
public:
    void WhenWoken() override;
};
