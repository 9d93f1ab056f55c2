#pragma once

#include <optional>

#include "engine/base/Enum.h"
#include "engine/widgets/ClickableItem.h"

ENUM(Axis, Vertical, Horizontal)

// A value from 0 (top or left) to 1, which a thumb on a track shows and changes. It belongs to a list, or is a slider of its own.
class ScrollBar : public Component {
public:
    ::Axis axis = Axis::Vertical;
    float length = 100;  // of the thumb's path, down or to the right from this object
    float startValue = 0;
    Ref<ClickableItem> thumb;
    Ref<ClickableItem> track;  // the thumb jumps to where it is touched; may be missing
    Binding scrolled;          // bound by scene data; called together with OnScroll

    Event<Ref<ScrollBar>> OnScroll;  // after every real change, by the player or by code

    float Value() const { return value.value_or(startValue); }
    void Value(float to);

    void WhenWoken() override;
    void EachFrame() override;

private:
    float TouchAlong(const ClickableItem& item) const;  // from the beginning of the thumb's path
    void Grab();
    void Jump() { grabOffset = 0; }  // EachFrame then moves the thumb to the finger
    void Place();

    std::optional<float> value;  // none until it is set
    float grabOffset = 0;        // from the thumb to the finger, in units along its path
};
