#pragma once

#include "engine/objects/Component.h"

// A part of a vehicle's model that is visible only with a certain decal.
class StickerKit : public Component {
public:
    int id = 0;  // of the decal

    virtual void TryActivate(int stickerId);
};
