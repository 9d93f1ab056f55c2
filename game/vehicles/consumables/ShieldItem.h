#pragma once

#include "game/vehicles/consumables/WornItem.h"

// Raises the shield that is part of its owner's model.
class ShieldItem : public WornItem {
public:
    void WhenDestroyed() override;

protected:
    void Show(bool shown) override;

private:
    bool isShown = false;
};
