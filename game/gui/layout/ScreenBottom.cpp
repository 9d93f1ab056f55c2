#include "game/gui/layout/ScreenBottom.h"

#include "engine/sprites/LayoutBox.h"
#include "engine/sprites/Sprites.h"

float ScreenBottom::Height() {
    return Sprites::VisibleArea().y;  // of its lower left corner
}

void ScreenBottom::StretchTo(float height, LayoutBox& box) {
    box.Reshape({0, height - box.MinBounds().y, 0}, /*moveMax=*/{});
}

bool ScreenBottom::HasMoved() {
    const int now = static_cast<int>(Height());
    return std::exchange(last, now) != now;
}
