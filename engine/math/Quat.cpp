/*
 * Builds rotations from angles and directions, reads angles back and blends between rotations. A
 * turn is stored as its axis times the sine of half the angle, with the cosine in w, so half
 * angles recur here. Inverse(), and with it Angle, Slerp and RotateTowards, relies on unit
 * quaternions. As q and -q are the same turn, the blends flip one of them where needed.
 */
#include "engine/math/Quat.h"

#include "engine/math/Maths.h"

Quat Quat::AngleAxis(float degrees, Vec3 axis) {
    const float half = degrees * Radians / 2;
    const Vec3 v = axis.Normalised() * std::sin(half);
    // Without an axis, only w would be left, which is not of unit length. 90 degrees about Up give
    // (0, 0.707, 0, 0.707).
    return v == Vec3{} ? Quat{} : Quat{v.x, v.y, v.z, std::cos(half)};
}

Quat Quat::Euler(float x, float y, float z) {
    return AngleAxis(y, Vec3::Up) * AngleAxis(x, Vec3::Right) * AngleAxis(z, Vec3::Forward);
}

Quat Quat::Look(Vec3 forward, Vec3 up) {
    const Vec3 z = forward.Normalised();
    if (z == Vec3{}) return {};
    Vec3 x = Cross(up, z).Normalised();
    if (x == Vec3{}) return FromTo(Vec3::Forward, z);  // looking straight along `up`
    const Vec3 y = Cross(z, x);

    // Converts the matrix with columns x, y, z. Dividing by the largest component keeps the precision.
    const float trace = x.x + y.y + z.z;
    if (trace > 0) {
        const float s = std::sqrt(trace + 1) * 2;
        return {(y.z - z.y) / s, (z.x - x.z) / s, (x.y - y.x) / s, s / 4};
    }
    if (x.x > y.y && x.x > z.z) {
        const float s = std::sqrt(1 + x.x - y.y - z.z) * 2;
        return {s / 4, (y.x + x.y) / s, (z.x + x.z) / s, (y.z - z.y) / s};
    }
    // Looking backwards gives x = (-1, 0, 0), y = Up and a trace of -1. This branch then has s = 4
    // and returns (0, 1, 0, 0), half a turn about y.
    if (y.y > z.z) {
        const float s = std::sqrt(1 + y.y - x.x - z.z) * 2;
        return {(y.x + x.y) / s, s / 4, (z.y + y.z) / s, (z.x - x.z) / s};
    }
    const float s = std::sqrt(1 + z.z - x.x - y.y) * 2;
    return {(z.x + x.z) / s, (z.y + y.z) / s, s / 4, (x.y - y.x) / s};
}

Quat Quat::FromTo(Vec3 from, Vec3 to) {
    Vec3 axis = Cross(from, to).Normalised();
    if (axis == Vec3{}) {
        if (Dot(from, to) >= 0) return {};
        axis = Cross(from, std::abs(from.Normalised().x) < 0.9f ? Vec3::Right : Vec3::Up);  // opposite: half a turn about any normal
    }
    return AngleAxis(Angle(from, to), axis);
}

Quat Quat::Normalised() const {
    const float length = std::sqrt(Dot(*this, *this));
    return length > 1e-9f ? Quat{x / length, y / length, z / length, w / length} : Quat{};
}

Vec3 Quat::EulerAngles() const {
    const Vec3 right = Right(), up = Up(), forward = Forward();
    // Rounding can push the sine just past 1, where asin would return NaN.
    const float sine = Clamp(-forward.y, -1, 1);
    const float pitch = std::asin(sine);
    float yaw, roll;
    if (std::abs(sine) > 0.99999f) {  // straight up or down, where yaw and roll turn about the same axis
        yaw = std::atan2(-right.z, right.x);
        roll = 0;
    } else {
        yaw = std::atan2(forward.x, forward.z);
        roll = std::atan2(right.y, up.y);
    }
    return {Repeat(pitch * Degrees, 360), Repeat(yaw * Degrees, 360), Repeat(roll * Degrees, 360)};
}

float Angle(Quat a, Quat b) {
    const Quat turn = a.Inverse() * b;
    // Taking |w| picks the shorter way, so the result is 0 to 180.
    return 2 * std::atan2(Vec3{turn.x, turn.y, turn.z}.Length(), std::abs(turn.w)) * Degrees;
}

Quat Lerp(Quat a, Quat b, float t) {
    t = Clamp01(t);
    // With b = -a and t = 0.5, unflipped terms would cancel to zero.
    const float k = Dot(a, b) < 0 ? -t : t, rest = 1 - t;
    return Quat{a.x * rest + b.x * k, a.y * rest + b.y * k, a.z * rest + b.z * k, a.w * rest + b.w * k}.Normalised();
}

Quat Slerp(Quat a, Quat b, float t) {
    const float half = Angle(a, b) * Radians / 2, sine = std::sin(half);
    // Nearly equal rotations would divide by almost 0.
    if (sine < 1e-4f) return Lerp(a, b, t);
    t = Clamp01(t);
    const float ka = std::sin((1 - t) * half) / sine, kb = std::sin(t * half) / sine * Sign(Dot(a, b));
    return {a.x * ka + b.x * kb, a.y * ka + b.y * kb, a.z * ka + b.z * kb, a.w * ka + b.w * kb};
}

Quat RotateTowards(Quat from, Quat to, float maxDegrees) {
    const float angle = Angle(from, to);
    // Returning `to` itself ends repeated steps exactly there, and avoids dividing by an angle of
    // 0.
    return angle <= maxDegrees ? to : Slerp(from, to, maxDegrees / angle);
}
