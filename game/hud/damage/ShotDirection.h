#pragma once

#include <cmath>

#include "engine/math/Maths.h"
#include "engine/math/Pose.h"

// Directions on the screen: up is straight ahead of the viewer, right is to the viewer's right.
namespace ShotDirection {
inline Vec3 OnScreen(const Pose& viewer, Vec3 shooter) {
    const Vec3 seen = viewer.DirectionInside(shooter - viewer.position);
    return {seen.x, seen.z, 0};
}

// The rotation with which an arrow that is drawn pointing up points in this direction.
inline Quat PointingUpTo(Vec3 direction) {
    return Quat::Euler(0, 0, -std::atan2(direction.x, direction.y) * Degrees);
}
}
