/*
 * Rotates a point's offset from the pivot and adds the pivot back.
 */
#pragma once

#include "engine/math/Quat.h"
#include "engine/math/Vec.h"

namespace Vector3Extensions {
inline Vec3 RotatePointAroundPivot(Vec3 point, Vec3 pivot, Vec3 angles) {  // in degrees
    return Quat::Euler(angles) * (point - pivot) + pivot;
}
}
