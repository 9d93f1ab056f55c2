#pragma once

#include "engine/math/Vec.h"

// Spare: the directions of the two parts of a vector.
namespace Vector3Extensions {
inline Vec3 GetHorizontalIdentity(Vec3 source) {
    return Vec3{source.x, 0, source.z}.Normalised();
}
inline Vec3 GetVerticalIdentity(Vec3 source) {
    return Vec3{0, source.y, 0}.Normalised();
}
}
