#pragma once

#include "engine/math/Vec.h"

// A rotation. Sent and stored as x, y, z, w.
struct Quat {
    float x = 0, y = 0, z = 0, w = 1;

    static Quat Euler(float x, float y, float z);  // degrees; rotates about z first, then x, then y
    static Quat Euler(Vec3 angles) { return Euler(angles.x, angles.y, angles.z); }
    static Quat AngleAxis(float degrees, Vec3 axis);
    static Quat Look(Vec3 forward, Vec3 up = Vec3::Up);  // a zero vector gives no rotation
    static Quat FromTo(Vec3 from, Vec3 to);

    constexpr Quat operator*(Quat o) const {
        return {w * o.x + x * o.w + y * o.z - z * o.y, w * o.y + y * o.w + z * o.x - x * o.z, w * o.z + z * o.w + x * o.y - y * o.x,
                w * o.w - x * o.x - y * o.y - z * o.z};
    }
    constexpr Vec3 operator*(Vec3 v) const {
        const Vec3 q{x, y, z}, t = Cross(q, v) * 2;
        return v + t * w + Cross(q, t);
    }
    constexpr bool operator==(const Quat&) const = default;

    constexpr Quat Inverse() const { return {-x, -y, -z, w}; }  // for unit quaternions only
    Quat Normalised() const;
    Vec3 EulerAngles() const;  // each in [0, 360)
    constexpr Vec3 Right() const { return *this * Vec3::Right; }
    constexpr Vec3 Up() const { return *this * Vec3::Up; }
    constexpr Vec3 Forward() const { return *this * Vec3::Forward; }
};

constexpr float Dot(Quat a, Quat b) {
    return a.x * b.x + a.y * b.y + a.z * b.z + a.w * b.w;
}
// Whether both are the same rotation, as q and -q are.
constexpr bool Near(Quat a, Quat b) {
    const float dot = Dot(a, b);
    return dot > 0.999999f || dot < -0.999999f;
}
float Angle(Quat a, Quat b);
Quat Lerp(Quat a, Quat b, float t);  // normalised; takes the shorter way round
Quat Slerp(Quat a, Quat b, float t);
Quat RotateTowards(Quat from, Quat to, float maxDegrees);
