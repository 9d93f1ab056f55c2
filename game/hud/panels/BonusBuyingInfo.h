#pragma once

#include "engine/objects/Tracked.h"

class ActivatedUpDownButton;
class TextMesh;

// A button that sells a bonus for the next life.
class BonusBuyingInfo {
public:
    Ref<TextMesh> priceLabel;
    Ref<ActivatedUpDownButton> button;

    int Price() const { return price; }
    void Price(int gold);      // ignored while it is blocked: a bonus that is sold keeps its price
    void Blocked(bool value);  // already sold, or there will be no next life

    // Spare: nothing calls these.
    void Loading(bool isWaiting);

private:
    void Refresh();

    int price = 0;
    bool blocked = false, loading = false;
};
