#include "engine/drawing/ScreenArea.h"

#include <algorithm>

static Vec2 screen{1920, 1080};
static constexpr float widest = 16 / 9.f;  // width by height of the part that is used

void ScreenArea::Size(int width, int height) {
    screen = {float(std::max(width, 1)), float(std::max(height, 1))};
}

Vec2 ScreenArea::Size() {
    return screen;
}

Rect ScreenArea::Used() {
    const float width = std::min(1.f, screen.y * widest / screen.x);
    return {(1 - width) / 2, 0, width, 1};
}
