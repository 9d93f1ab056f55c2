#pragma once

#include "engine/objects/Component.h"

// Outlines its vehicle while the player aims at it.
class VehicleMarker : public Component {
public:
    bool IsMarked() const { return isMarked; }
    void SetMarked(bool marked);

private:
    bool isMarked = false;
};
