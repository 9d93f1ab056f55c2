/*
 * Describes a rectangle by corner and size, and converts between positions and shares of its
 * sides.
 */
#pragma once

#include "engine/math/Vec.h"

// An axis-aligned rectangle. x and y are its lower left corner.
struct Rect {
    float x = 0, y = 0, width = 0, height = 0;

    static const Rect Unit;

    constexpr float Right() const { return x + width; }
    constexpr float Top() const { return y + height; }
    constexpr Vec2 Centre() const { return {x + width / 2, y + height / 2}; }
    constexpr Vec2 Size() const { return {width, height}; }
    // The right and top edges are outside, so rectangles that touch don't share points, and one of
    // zero size contains none.
    constexpr bool Contains(Vec2 p) const { return p.x >= x && p.x < Right() && p.y >= y && p.y < Top(); }
    constexpr Vec2 Point(Vec2 share) const { return {x + width * share.x, y + height * share.y}; }
    // Needs a width and height other than 0.
    constexpr Vec2 ShareOf(Vec2 p) const { return {(p.x - x) / width, (p.y - y) / height}; }  // the inverse of Point

    constexpr bool operator==(const Rect&) const = default;
};

inline constexpr Rect Rect::Unit{0, 0, 1, 1};
