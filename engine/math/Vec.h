/*
 * Provides the small value types for positions, directions and colours that the other maths builds
 * on. Operators return new values, and the compound ones assign the result of the plain ones, so a
 * change to those carries over. Functions that divide by a length return zero for vectors too
 * short to have a direction, and callers test for exactly that.
 */
#pragma once

#include <cmath>

// x points right, y up and z forward. Angles are in degrees; a positive rotation about y turns right, one about x tips the nose down.

struct Vec2 {
    float x = 0, y = 0;

    constexpr Vec2 operator+(Vec2 o) const { return {x + o.x, y + o.y}; }
    constexpr Vec2 operator-(Vec2 o) const { return {x - o.x, y - o.y}; }
    constexpr Vec2 operator-() const { return {-x, -y}; }
    constexpr Vec2 operator*(float k) const { return {x * k, y * k}; }
    constexpr Vec2 operator*(Vec2 o) const { return {x * o.x, y * o.y}; }
    constexpr Vec2 operator/(float k) const { return {x / k, y / k}; }
    constexpr Vec2& operator+=(Vec2 o) { return *this = *this + o; }
    constexpr Vec2& operator-=(Vec2 o) { return *this = *this - o; }
    constexpr Vec2& operator*=(float k) { return *this = *this * k; }
    constexpr bool operator==(const Vec2&) const = default;  // exact; Near() tolerates rounding

    float Length() const { return std::sqrt(x * x + y * y); }
    // Saves the square root where lengths are only compared.
    constexpr float LengthSquared() const { return x * x + y * y; }
    Vec2 Normalised() const;  // zero if no longer than 0.00001
};

struct Vec3 {
    float x = 0, y = 0, z = 0;

    static const Vec3 Right, Up, Forward, One;

    constexpr Vec3 operator+(Vec3 o) const { return {x + o.x, y + o.y, z + o.z}; }
    constexpr Vec3 operator-(Vec3 o) const { return {x - o.x, y - o.y, z - o.z}; }
    constexpr Vec3 operator-() const { return {-x, -y, -z}; }
    constexpr Vec3 operator*(float k) const { return {x * k, y * k, z * k}; }
    // Multiplies component by component, as for a scale; Dot and Cross are the other products.
    constexpr Vec3 operator*(Vec3 o) const { return {x * o.x, y * o.y, z * o.z}; }
    constexpr Vec3 operator/(float k) const { return {x / k, y / k, z / k}; }
    constexpr Vec3& operator+=(Vec3 o) { return *this = *this + o; }
    constexpr Vec3& operator-=(Vec3 o) { return *this = *this - o; }
    constexpr Vec3& operator*=(float k) { return *this = *this * k; }
    constexpr bool operator==(const Vec3&) const = default;

    float Length() const { return std::sqrt(LengthSquared()); }
    constexpr float LengthSquared() const { return x * x + y * y + z * z; }
    Vec3 Normalised() const;  // zero if no longer than 0.00001
};

// Defined out here because Vec3 is still incomplete inside its own body.
inline constexpr Vec3 Vec3::Right{1, 0, 0}, Vec3::Up{0, 1, 0}, Vec3::Forward{0, 0, 1}, Vec3::One{1, 1, 1};

constexpr Vec2 operator*(float k, Vec2 v) {
    return v * k;
}
constexpr Vec3 operator*(float k, Vec3 v) {
    return v * k;
}

constexpr float Dot(Vec2 a, Vec2 b) {
    return a.x * b.x + a.y * b.y;
}
constexpr float Dot(Vec3 a, Vec3 b) {
    return a.x * b.x + a.y * b.y + a.z * b.z;
}
// The order matters: Cross(Up, Forward) is Right, and swapping the two gives its opposite.
// Parallel vectors give zero, which Quat::Look and Quat::FromTo use to detect them.
constexpr Vec3 Cross(Vec3 a, Vec3 b) {
    return {a.y * b.z - a.z * b.y, a.z * b.x - a.x * b.z, a.x * b.y - a.y * b.x};
}
inline float Distance(Vec2 a, Vec2 b) {
    return (a - b).Length();
}
inline float Distance(Vec3 a, Vec3 b) {
    return (a - b).Length();
}
// The tolerance doesn't grow with the coordinates. From 128 on, neighbouring floats are already
// 0.000015 apart, so there it amounts to equality.
bool Near(Vec3 a, Vec3 b);                         // within 0.00001
float Angle(Vec3 from, Vec3 to);                   // 0 to 180; 0 when either is zero
// From Forward to Right about Up is +90, since their cross product points along the axis; about
// -Up it is -90.
float SignedAngle(Vec3 from, Vec3 to, Vec3 axis);  // -180 to 180, positive for a positive turn about the axis
Vec3 Project(Vec3 v, Vec3 onto);                   // zero if `onto` is zero
// Subtracts the part along the normal, which needn't have unit length: (3, 4, 0) with normal (0,
// 2, 0) gives (3, 0, 0). A zero normal leaves v unchanged.
Vec3 ProjectOnPlane(Vec3 v, Vec3 normal);

// Starts as opaque white, which changes nothing when multiplied.
struct Colour {
    float r = 1, g = 1, b = 1, a = 1;

    // Alpha is multiplied too, so a pure tint needs an alpha of 1. Nothing is clamped: a shade of
    // 1.12 can take a component past 1.
    constexpr Colour operator*(Colour o) const { return {r * o.r, g * o.g, b * o.b, a * o.a}; }
    constexpr Colour WithAlpha(float alpha) const { return {r, g, b, alpha}; }
    constexpr bool operator==(const Colour&) const = default;
};
