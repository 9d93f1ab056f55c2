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
constexpr float Sign(float v) {  // 1 for 0
    return v < 0 ? -1.f : 1.f;
}

// These clamp their fraction to 0..1, so they never extrapolate.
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
float SmoothStep(float a, float b, float t);  // Lerp with a gentle start and end; a shader's smoothstep takes other arguments

// These never overshoot `to`.
float MoveTowards(float from, float to, float most);
Vec2 MoveTowards(Vec2 from, Vec2 to, float most);
Vec3 MoveTowards(Vec3 from, Vec3 to, float most);
float MoveTowardsAngle(float from, float to, float most);

float Repeat(float v, float length);     // wraps into 0..length
float PingPong(float v, float length);   // rises to `length`, falls back to 0, and so on
float DeltaAngle(float from, float to);  // the shorter way round, in (-180, 180]
float LerpAngle(float a, float b, float t);
// One frame of a smooth approach that takes about `seconds` in all. Keep `velocity` from one frame to the next.
float SmoothDamp(float from, float to, float& velocity, float seconds, float frameTime, float fastest = INFINITY);
Vec3 SmoothDamp(Vec3 from, Vec3 to, Vec3& velocity, float seconds, float frameTime, float fastest = INFINITY);

bool SameButForRounding(float a, float b);  // the tolerance is relative, so only 0 matches 0
float PerlinNoise(float x, float y);        // 0..1, always the same at the same point

int RoundToInt(double v);  // halves round to even; out of range gives the nearest int, and NaN gives 0
int TruncateToInt(double v);
