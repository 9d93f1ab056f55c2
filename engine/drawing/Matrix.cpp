#include "engine/drawing/Matrix.h"

Matrix Matrix::operator*(const Matrix& o) const {
    Matrix result;
    for (int column = 0; column < 4; column++)
        for (int row = 0; row < 4; row++) {
            float sum = 0;
            for (int i = 0; i < 4; i++) sum += m[i * 4 + row] * o.m[column * 4 + i];
            result.m[column * 4 + row] = sum;
        }
    return result;
}

Matrix Matrix::Into(const Pose& camera) {
    const Vec3 right = camera.rotation.Right(), up = camera.rotation.Up(), forward = camera.rotation.Forward(), at = camera.position;
    return {{right.x, up.x, forward.x, 0, right.y, up.y, forward.y, 0, right.z, up.z, forward.z, 0, -Dot(right, at), -Dot(up, at),
             -Dot(forward, at), 1}};
}
