#pragma once

#include "engine/widgets/ClickableItem.h"

// Base of buttons and inputs, which a clickable item makes touchable. If `item` isn't set, it is the one on the same object.
class ItemControl : public Component {
public:
    Ref<ClickableItem> item;

    void WhenWoken() override;
};
