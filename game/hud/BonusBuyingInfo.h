#pragma once

#include "engine/sprites/TextMesh.h"

class ActivatedUpDownButton;

// A button that sells a bonus for the next life.
class BonusBuyingInfo {
public:
    Ref<TextMesh> priceLabel;
    Ref<ActivatedUpDownButton> button;

    int Price() const { return price; }
    void Price(int value);     // gold; one that is sold keeps its price
    void Blocked(bool value);  // sold
    void Loading(bool value);

private:
    void Refresh();

    int price = 0;
    bool blocked = false, loading = false;
};
