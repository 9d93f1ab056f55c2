#pragma once

#include "engine/math/Quat.h"
#include "engine/math/Vec.h"

namespace Vector3Extensions {
inline Vec3 RotatePointAroundPivot(Vec3 point, Vec3 pivot, Vec3 angles) {  // in degrees
    return Quat::Euler(angles) * (point - pivot) + pivot;
}

// Spare: nothing calls these.
inline Vec3 GetHorizontalIdentity(Vec3 source) {
    return Vec3{source.x, 0, source.z}.Normalised();
}
inline Vec3 GetVerticalIdentity(Vec3 source) {
    return Vec3{0, source.y, 0}.Normalised();
}
}
