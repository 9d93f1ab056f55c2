#pragma once

#include "engine/math/Vec.h"
#include "engine/objects/Component.h"

class ScrollableArea;

// Keeps the scroll bar on its object at the right edge of a list's window and makes it equally long.
class ListScrollBar : public Component {
public:
    Ref<ScrollableArea> area;
    float distance = 20;  // from the window to the bar's middle

    void WhenEnabled() override { Fit(); }
    void EachFrameLate() override;

private:
    void Fit();

    Vec2 fitted;  // the window's size when the bar was last fitted to it
};
