#pragma once

#include "engine/math/Quat.h"

// Position, rotation and scale relative to a parent.
struct Pose {
    Vec3 position;
    Quat rotation;
    Vec3 scale = Vec3::One;

    Vec3 Point(Vec3 local) const { return position + rotation * (local * scale); }
    Vec3 Direction(Vec3 local) const { return rotation * local; }
    Vec3 PointInside(Vec3 outer) const;  // the inverse of Point; a scale of 0 gives 0
    Vec3 DirectionInside(Vec3 outer) const { return rotation.Inverse() * outer; }

    Pose operator*(const Pose& child) const { return {Point(child.position), rotation * child.rotation, scale * child.scale}; }
    Pose Inside(const Pose& parent) const;  // parent * result == *this

    bool operator==(const Pose&) const = default;
};

// An axis-aligned box. It starts empty, and each Hold() makes it large enough for one more point or box.
struct Box {
    Vec3 min{INFINITY, INFINITY, INFINITY}, max{-INFINITY, -INFINITY, -INFINITY};

    static Box Around(Vec3 centre, Vec3 size) { return {centre - size * 0.5f, centre + size * 0.5f}; }

    bool Empty() const { return min.x > max.x; }
    Vec3 Centre() const { return (min + max) * 0.5f; }
    Vec3 Size() const { return max - min; }
    bool Contains(Vec3 p) const;
    bool Overlaps(const Box& o) const;
    void Hold(Vec3 p);
    void Hold(const Box& o);
    Box Moved(const Pose& pose) const;                                       // the box around this one's corners after the move
    bool Ray(Vec3 origin, Vec3 direction, float* distance = nullptr) const;  // `distance` is a multiple of `direction`

    bool operator==(const Box&) const = default;
};
