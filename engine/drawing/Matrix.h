#pragma once

#include "engine/math/Pose.h"

// Four columns, as shaders read them.
struct Matrix {
    float m[16] = {1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1};

    Matrix operator*(const Matrix& o) const;

    static Matrix Into(const Pose& camera);  // from the world to the camera's coordinates, ignoring its scale
};
