#pragma once

#include "engine/objects/Component.h"

// A special object that fits every vehicle: it stands on the "OrnamentPoint" of the part that it was given to, and isn't seen on a
// vehicle that has none or where another stands already.
class Ornament : public Component {
public:
    void WhenWoken() override;
};
