#pragma once

#include "engine/math/Quat.h"
#include "engine/math/Vec.h"

inline constexpr float Pi = 3.14159265358979f, Radians = Pi / 180, Degrees = 180 / Pi;

constexpr float Clamp(float v, float low, float high) {
    return v < low ? low : v > high ? high : v;
}
constexpr float Clamp01(float v) {
    return Clamp(v, 0, 1);
}
constexpr float Sign(float v) {  // of 0: 1
    return v < 0 ? -1.f : 1.f;
}

// Blends clamp their share to 0..1.
template <class T>
constexpr T Lerp(T a, T b, float t) {
    return a + (b - a) * Clamp01(t);
}
constexpr Colour Lerp(Colour a, Colour b, float t) {
    return {Lerp(a.r, b.r, t), Lerp(a.g, b.g, t), Lerp(a.b, b.b, t), Lerp(a.a, b.a, t)};
}
constexpr float InverseLerp(float a, float b, float v) {
    return a == b ? 0 : Clamp01((v - a) / (b - a));
}
float SmoothStep(float a, float b, float t);

// Never overshoot.
float MoveTowards(float from, float to, float most);
Vec2 MoveTowards(Vec2 from, Vec2 to, float most);
Vec3 MoveTowards(Vec3 from, Vec3 to, float most);
float MoveTowardsAngle(float from, float to, float most);

float Repeat(float v, float length);     // into 0..length
float PingPong(float v, float length);   // up to the length and back to 0, again and again
float DeltaAngle(float from, float to);  // the short way, in (-180, 180]
float LerpAngle(float a, float b, float t);
// One frame of a soft way to a goal, which takes about so many seconds. Keep `velocity` from one frame to the next.
float SmoothDamp(float from, float to, float& velocity, float seconds, float frameTime, float fastest = INFINITY);
Vec3 SmoothDamp(Vec3 from, Vec3 to, Vec3& velocity, float seconds, float frameTime, float fastest = INFINITY);

bool SameButForRounding(float a, float b);  // as a share of their size, so nothing else is the same as 0
float PerlinNoise(float x, float y);        // 0..1, the same for the same point

int RoundToInt(double v);  // halves to even; out of range gives the nearest int, not-a-number 0
int TruncateToInt(double v);
