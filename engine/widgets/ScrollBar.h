#pragma once

#include <optional>

#include "engine/base/Enum.h"
#include "engine/widgets/ClickableItem.h"

ENUM(Axis, Vertical, Horizontal)

// A value from 0 (top or left) to 1 that a thumb on a track shows and changes: beside a list, or as a slider by itself.
class ScrollBar : public Component {
public:
    ::Axis axis = Axis::Vertical;
    float length = 100;  // of the thumb's way, from this object's place down or to the right
    float startValue = 0;
    Ref<ClickableItem> thumb;
    Ref<ClickableItem> track;  // the thumb jumps to where it is touched; may be missing
    Binding scrolled;          // the operation that its template names; called when OnScroll is

    Event<Ref<ScrollBar>> OnScroll;  // after every real change, by hand or by code

    float Value() const { return value.value_or(startValue); }
    void Value(float to);

    void WhenWoken() override;
    void EachFrame() override;

private:
    float TouchAlong(const ClickableItem& item) const;  // from the beginning of the thumb's way
    void Grab();
    void Jump() { grabbedAt = 0; }
    void Place();

    std::optional<float> value;  // none until somebody sets it
    float grabbedAt = 0;         // from the thumb's place to the finger, in units along its way
};
