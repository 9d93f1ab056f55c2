#pragma once

#include "engine/sprites/ClickableItem.h"

// Base of what works through a clickable item; without one it takes that on its own object.
class ItemControl : public Component {
public:
    Ref<ClickableItem> item;

    void WhenWoken() override;
};
