#include "engine/math/Pose.h"

#include <algorithm>

namespace {
float Divide(float v, float by) {
    return by == 0 ? 0 : v / by;
}
Vec3 Divide(Vec3 v, Vec3 by) {
    return {Divide(v.x, by.x), Divide(v.y, by.y), Divide(v.z, by.z)};
}
}

Vec3 Pose::PointInside(Vec3 outer) const {
    return Divide(rotation.Inverse() * (outer - position), scale);
}

Pose Pose::Inside(const Pose& parent) const {
    return {parent.PointInside(position), parent.rotation.Inverse() * rotation, Divide(scale, parent.scale)};
}

bool Box::Contains(Vec3 p) const {
    return p.x >= min.x && p.y >= min.y && p.z >= min.z && p.x <= max.x && p.y <= max.y && p.z <= max.z;
}

bool Box::Overlaps(const Box& o) const {
    return min.x <= o.max.x && min.y <= o.max.y && min.z <= o.max.z && max.x >= o.min.x && max.y >= o.min.y && max.z >= o.min.z;
}

void Box::Hold(Vec3 p) {
    min = {std::min(min.x, p.x), std::min(min.y, p.y), std::min(min.z, p.z)};
    max = {std::max(max.x, p.x), std::max(max.y, p.y), std::max(max.z, p.z)};
}

void Box::Hold(const Box& o) {
    if (o.Empty()) return;
    Hold(o.min);
    Hold(o.max);
}

Box Box::Moved(const Pose& pose) const {
    Box box;
    if (Empty()) return box;
    for (int corner = 0; corner < 8; ++corner)
        box.Hold(pose.Point({corner & 1 ? max.x : min.x, corner & 2 ? max.y : min.y, corner & 4 ? max.z : min.z}));
    return box;
}

bool Box::Ray(Vec3 origin, Vec3 direction, float* distance) const {
    float enter = 0, leave = INFINITY;
    for (float Vec3::* axis : {&Vec3::x, &Vec3::y, &Vec3::z}) {
        if (direction.*axis == 0) {  // parallel to these two sides: the ray misses unless it starts between them
            if (origin.*axis < min.*axis || origin.*axis > max.*axis) return false;
            continue;
        }
        const float a = (min.*axis - origin.*axis) / direction.*axis, b = (max.*axis - origin.*axis) / direction.*axis;
        enter = std::max(enter, std::min(a, b));
        leave = std::min(leave, std::max(a, b));
    }
    if (enter > leave) return false;
    if (distance) *distance = enter;
    return true;
}
