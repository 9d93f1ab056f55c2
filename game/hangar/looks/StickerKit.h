#pragma once

#include "engine/objects/Component.h"

// A part of a vehicle's model that is seen with one decal only.
class StickerKit : public Component {
public:
    int id = 0;  // of the decal

    virtual void TryActivate(int stickerId);
};
