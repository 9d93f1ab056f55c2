#include "engine/math/Vec.h"

#include "engine/math/Maths.h"

Vec2 Vec2::Normalised() const {
    const float length = Length();
    return length > 1e-5f ? *this / length : Vec2{};
}

Vec3 Vec3::Normalised() const {
    const float length = Length();
    return length > 1e-5f ? *this / length : Vec3{};
}

bool Near(Vec3 a, Vec3 b) {
    return (a - b).LengthSquared() < 1e-10f;
}

float Angle(Vec3 from, Vec3 to) {
    // The arc tangent stays exact for nearly parallel vectors, where the arc cosine loses all its digits.
    return std::atan2(Cross(from, to).Length(), Dot(from, to)) * Degrees;
}

float SignedAngle(Vec3 from, Vec3 to, Vec3 axis) {
    return Angle(from, to) * Sign(Dot(axis, Cross(from, to)));
}

Vec3 Project(Vec3 v, Vec3 onto) {
    const float square = onto.LengthSquared();
    return square > 0 ? onto * (Dot(v, onto) / square) : Vec3{};
}

Vec3 ProjectOnPlane(Vec3 v, Vec3 normal) {
    return v - Project(v, normal);
}
