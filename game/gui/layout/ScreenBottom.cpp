#include "game/gui/layout/ScreenBottom.h"

#include "engine/widgets/LayoutBox.h"
#include "engine/widgets/Widgets.h"

float ScreenBottom::Height() {
    return Widgets::VisibleArea().y;  // of its lower left corner
}

void ScreenBottom::StretchTo(float height, LayoutBox& box) {
    box.Reshape({0, height - box.MinBounds().y, 0}, /*moveMax=*/{});
}

bool ScreenBottom::HasMoved() {
    const int now = int(Height());
    const int before = std::exchange(last, now).value_or(now);
    return std::exchange(reported, before) != before;
}
