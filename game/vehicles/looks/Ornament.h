#pragma once

#include "engine/objects/Component.h"

// A special object that fits every vehicle. It stands on the "OrnamentPoint" of the part that it is attached to. If that part has no such
// point, or already has an ornament, it stays invisible.
class Ornament : public Component {
public:
    void WhenWoken() override;
};
