#include <algorithm>

#include "engine/sprites/GlyphSheets.h"
#include "engine/sprites/InterfaceCamera.h"
#include "engine/sprites/Sprites.h"

static Vec2 screen{1920, 1080};
static constexpr float Widest = 16 / 9.f;  // width by height of the part that is used

void Sprites::ScreenSize(int width, int height) {
    const Vec2 size{static_cast<float>(std::max(width, 1)), static_cast<float>(std::max(height, 1))};
    if (size == screen) return;
    screen = size;
    GlyphSheets::Forget();  // letters are drawn anew in the size that they have now
}

Vec2 Sprites::ScreenSize() {
    return screen;
}

Rect Sprites::ScreenPart() {
    const float width = std::min(1.f, screen.y * Widest / screen.x);
    return {(1 - width) / 2, 0, width, 1};
}

// Narrower screens than 16:9 see more above and below.
Rect Sprites::VisibleArea() {
    constexpr Vec2 native = InterfaceCamera::NativeSize;
    const float height = std::max(native.y, native.x * screen.y / screen.x);
    return {0, (native.y - height) / 2, native.x, height};
}

Vec2 Sprites::ToScreen(Vec2 point) {
    return ScreenPart().Point(VisibleArea().ShareOf(point)) * screen;
}

Vec2 Sprites::FromScreen(Vec2 pixel) {
    return VisibleArea().Point(ScreenPart().ShareOf({pixel.x / screen.x, pixel.y / screen.y}));
}
