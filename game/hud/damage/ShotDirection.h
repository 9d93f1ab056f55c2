#pragma once

#include <cmath>

#include "engine/math/Maths.h"
#include "engine/math/Pose.h"

// On the screen up stands for straight ahead of the viewer, right for his right.
namespace ShotDirection {
inline Vec3 OnScreen(const Pose& viewer, Vec3 shooter) {
    const Vec3 seen = viewer.DirectionInside(shooter - viewer.position);
    return {seen.x, seen.z, 0};
}

// The turn by which an arrow that is drawn pointing up points in this direction.
inline Quat PointingUpTo(Vec3 direction) {
    return Quat::Euler(0, 0, -std::atan2(direction.x, direction.y) * Degrees);
}
}
