#include "engine/drawing/SeenSize.h"

#include <algorithm>
#include <cmath>

#include "engine/drawing/View.h"

SeenSize::SeenSize(const View& view, int pictureHeight)
    : eye(view.camera.position),
      forward(view.camera.rotation.Forward()),
      orthographic(view.orthographic),
      pixelsPerUnit(float(pictureHeight) / (2 * view.HalfHeightAt(1))) {}

float SeenSize::Pixels(const Box& box) const {
    const Vec3 size = box.Size(), way = orthographic ? forward : box.Centre() - eye;
    const float distance = way.Length();
    if (!orthographic && distance <= size.Length()) return INFINITY;  // so near, it may fill the picture

    const Vec3 along = way / distance;
    const float area = std::abs(along.x) * size.y * size.z + std::abs(along.y) * size.x * size.z + std::abs(along.z) * size.x * size.y;
    return area * (pixelsPerUnit / distance) * (pixelsPerUnit / distance);
}

float SeenSize::PixelAt(const Box& box) const {
    const auto outside = [&](float Vec3::* axis) { return std::max({box.min.*axis - eye.*axis, eye.*axis - box.max.*axis, 0.f}); };
    return (orthographic ? 1 : Vec3{outside(&Vec3::x), outside(&Vec3::y), outside(&Vec3::z)}.Length()) / pixelsPerUnit;
}
