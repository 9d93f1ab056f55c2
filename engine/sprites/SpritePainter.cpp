#include "engine/sprites/SpritePainter.h"

#include <algorithm>
#include <cmath>

#include "engine/drawing/chip/Texture.h"

void SpritePainter::Enter(const Pose& object, float itsAlpha) {
    const Vec3 x = object.rotation * Vec3{object.scale.x, 0, 0}, y = object.rotation * Vec3{0, object.scale.y, 0};
    origin = {object.position.x, object.position.y};
    right = {x.x, x.y};
    up = {y.x, y.y};
    upright = std::abs(right.y) + std::abs(up.x) < 1e-4f;
    alpha = itsAlpha;
}

Vec2 SpritePainter::PixelSize() const {
    return {(right * pixelsPerUnit).Length(), (up * pixelsPerUnit).Length()};
}

Vec2 SpritePainter::Whole(Vec2 world) const {
    // Layouts in round numbers put edges exactly in the middle of a pixel. Rounding errors would then decide, perhaps differently for two
    // adjacent pieces, and leave a seam between them.
    constexpr float overHalf = 0.502f;
    const Vec2 pixel = (world - Vec2{visible.x, visible.y}) * pixelsPerUnit;
    return {visible.x + std::floor(pixel.x + overHalf) / pixelsPerUnit.x, visible.y + std::floor(pixel.y + overHalf) / pixelsPerUnit.y};
}

// Keeps thin lines from vanishing between two pixels. Both ends are on whole pixels, so any length other than 0 is enough.
static float AtLeast(float length, float least) {
    return length == 0 ? least : length;
}

void SpritePainter::Quad(const Texture& texture, const Rect& area, const Rect& texels, Colour colour) const {
    if (area.width == 0 || area.height == 0) return;
    if (!upright) return Add(texture, World({area.x, area.y}), right * area.width, up * area.height, texels, colour);

    const Vec2 low = Whole(World({area.x, area.y})), high = Whole(World({area.Right(), area.Top()}));
    const Vec2 size{AtLeast(high.x - low.x, 1 / pixelsPerUnit.x), AtLeast(high.y - low.y, 1 / pixelsPerUnit.y)};
    Add(texture, low, {size.x, 0}, {0, size.y}, texels, colour);
}

void SpritePainter::Gradient(const Point (&points)[4]) const {
    SpriteBatch::Corner corners[4];
    std::ranges::transform(points, corners, [&](const Point& point) {
        return SpriteBatch::Corner{World(point.at), {}, PackedColour::Premultiplied(point.colour.WithAlpha(point.colour.a * alpha))};
    });
    if (std::ranges::any_of(corners, [](const auto& corner) { return corner.colour.a > 0; })) layers.Add(Texture::White(), corners);
}

void SpritePainter::Letter(const FontData::Glyph& glyph, Vec2 pen, float stretch, Colour colour) const {
    if (!glyph.texture) return;
    const Vec2 pixel = PixelSize();
    const Vec2 toRight = right * (stretch / pixel.x), toTop = up * (stretch / pixel.y);  // one pixel of the picture
    const Vec2 start = upright ? Whole(World(pen)) : World(pen);
    Add(*glyph.texture, start + toRight * glyph.area.x + toTop * glyph.area.y, toRight * glyph.area.width, toTop * glyph.area.height,
        glyph.texels, colour);
}

void SpritePainter::Add(const Texture& texture, Vec2 corner, Vec2 toRight, Vec2 toTop, const Rect& texels, Colour colour) const {
    // 1. Skip what is out of sight, as most of a long list is.
    const Vec2 far = corner + toRight + toTop;
    const Vec2 half{(std::abs(toRight.x) + std::abs(toTop.x)) / 2, (std::abs(toRight.y) + std::abs(toTop.y)) / 2};
    const Vec2 centre = (corner + far) * 0.5f;
    if (centre.x + half.x < visible.x || centre.x - half.x > visible.Right() || centre.y + half.y < visible.y ||
        centre.y - half.y > visible.Top())
        return;

    // 2. The corners, in order around the quad.
    const PackedColour packed = PackedColour::Premultiplied(colour.WithAlpha(colour.a * alpha));
    if (packed.a == 0) return;
    const SpriteBatch::Corner corners[] = {{corner, {texels.x, texels.y}, packed},
                                           {corner + toTop, {texels.x, texels.Top()}, packed},
                                           {far, {texels.Right(), texels.Top()}, packed},
                                           {corner + toRight, {texels.Right(), texels.y}, packed}};
    layers.Add(texture, corners);
}
