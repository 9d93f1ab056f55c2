#pragma once

#include "engine/data/Enum.h"
#include "engine/sprites/ClickableItem.h"

ENUM(Axis, Vertical, Horizontal)

// A value from 0 (top or left) to 1 that a thumb on a track shows and changes: beside a list, or as a slider by itself.
class ScrollBar : public Component {
public:
    Axis axis = Axis::Vertical;
    float length = 100;  // that the thumb moves, from this object's place down or to the right
    float startValue = 0;
    Ref<ClickableItem> thumb;
    Ref<ClickableItem> track;  // a tap on it moves the thumb there; may be missing
    Binding scrolled;

    Event<Ref<ScrollBar>> OnScroll;  // after every real change, by hand or by code

    float Value() const { return value; }
    void Value(float to);

    void WhenWoken() override;
    void EachFrame() override;

private:
    void Grab();
    void Place();

    float value = 0;
    float grabbedAt = 0;  // from the thumb's place to the finger
};
