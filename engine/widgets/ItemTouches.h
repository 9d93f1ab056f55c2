#pragma once

#include <vector>

#include "engine/input/RawInput.h"
#include "engine/widgets/ScrollableArea.h"

// Which finger presses which item and drags which list.
class ItemTouches {
public:
    void Take();    // handles what fingers and mouse did since the last frame
    void EndAll();  // without clicks
    // If a finger already lies on the item and presses nothing, it presses the item from now on.
    void TakeResting(const ClickableItem& item);

private:
    struct Finger {
        int id;
        Ref<ClickableItem> item;                 // none if it touched nothing
        std::vector<Ref<ScrollableArea>> areas;  // lists that the finger may drag, the innermost first
        Ref<ScrollableArea> dragged;
        Vec2 start, last;  // in the world
    };

    void Begin(const Touch& touch);
    void Move(Finger& finger, const Touch& touch);
    void End(Finger finger, const Touch& touch);
    void Hover();
    void Wheel();

    std::vector<Finger> fingers;
    Ref<ClickableItem> hovered;
    bool hasMouse = false;  // a mouse has moved, so it hovers over items from now on
};
