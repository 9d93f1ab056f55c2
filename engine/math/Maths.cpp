#include "engine/math/Maths.h"

#include <algorithm>
#include <climits>
#include <cstdint>

float SmoothStep(float a, float b, float t) {
    t = Clamp01(t);
    return a + (b - a) * t * t * (3 - 2 * t);
}

float MoveTowards(float from, float to, float most) {
    return std::abs(to - from) <= most ? to : from + Sign(to - from) * most;
}

Vec2 MoveTowards(Vec2 from, Vec2 to, float most) {
    const float distance = Distance(from, to);
    return distance <= most || distance == 0 ? to : from + (to - from) * (most / distance);
}

Vec3 MoveTowards(Vec3 from, Vec3 to, float most) {
    const float distance = Distance(from, to);
    return distance <= most || distance == 0 ? to : from + (to - from) * (most / distance);
}

float MoveTowardsAngle(float from, float to, float most) {
    const float turn = DeltaAngle(from, to);
    return std::abs(turn) <= most ? to : from + Sign(turn) * most;
}

float Repeat(float v, float length) {
    const float rest = v - std::floor(v / length) * length;
    return rest >= length ? 0 : rest;  // a tiny negative value rounds up to the whole length
}

float PingPong(float v, float length) {
    return length - std::abs(Repeat(v, length * 2) - length);
}

float DeltaAngle(float from, float to) {
    const float turn = Repeat(to - from, 360);
    return turn > 180 ? turn - 360 : turn;
}

float LerpAngle(float a, float b, float t) {
    return a + DeltaAngle(a, b) * Clamp01(t);
}

float SmoothDamp(float from, float to, float& velocity, float seconds, float frameTime, float fastest) {
    if (frameTime <= 0) return from;
    // A critically damped spring. The series for e^-x is accurate enough even for frames of a few seconds.
    const float omega = 2 / std::max(seconds, 0.0001f), x = omega * frameTime;
    const float decay = 1 / (1 + x + 0.48f * x * x + 0.235f * x * x * x);
    const float most = fastest * std::max(seconds, 0.0001f);  // stretched by no more, the spring never gets faster than `fastest`
    const float change = Clamp(from - to, -most, most), target = from - change;
    const float push = (velocity + omega * change) * frameTime;
    velocity = (velocity - omega * push) * decay;
    const float result = target + (change + push) * decay;
    if ((to > from) == (result > to)) {  // overshot: stay at the goal
        velocity = 0;
        return to;
    }
    return result;
}

Vec3 SmoothDamp(Vec3 from, Vec3 to, Vec3& velocity, float seconds, float frameTime, float fastest) {
    return {SmoothDamp(from.x, to.x, velocity.x, seconds, frameTime, fastest),
            SmoothDamp(from.y, to.y, velocity.y, seconds, frameTime, fastest),
            SmoothDamp(from.z, to.z, velocity.z, seconds, frameTime, fastest)};
}

bool SameButForRounding(float a, float b) {  // the second bound may be any tiny number: without it, 0 wouldn't match 0
    return std::abs(b - a) < std::max(1e-6f * std::max(std::abs(a), std::abs(b)), 1e-38f * 8);
}

namespace {
// The dot product of dx, dy with the gradient at the grid corner x, y: a unit vector whose direction is hashed from the corner.
float Gradient(int x, int y, float dx, float dy) {
    uint32_t h = uint32_t(x) * 0x8da6b343u ^ uint32_t(y) * 0xd8163841u;
    h = (h ^ (h >> 13)) * 0x5bd1e995u;
    const float angle = float(h >> 8) * (2 * Pi / (1 << 24));
    return std::cos(angle) * dx + std::sin(angle) * dy;
}
}

float PerlinNoise(float x, float y) {
    const float left = std::floor(x), low = std::floor(y), dx = x - left, dy = y - low;
    const int ix = TruncateToInt(left), iy = TruncateToInt(low);
    const auto fade = [](float t) { return t * t * t * (t * (t * 6 - 15) + 10); };
    const float below = Lerp(Gradient(ix, iy, dx, dy), Gradient(ix + 1, iy, dx - 1, dy), fade(dx));
    const float above = Lerp(Gradient(ix, iy + 1, dx, dy - 1), Gradient(ix + 1, iy + 1, dx - 1, dy - 1), fade(dx));
    return Clamp01(0.5f + Lerp(below, above, fade(dy)) * 0.7071f);  // the blend is never more than 0.7071 away from 0
}

int TruncateToInt(double v) {
    if (std::isnan(v)) return 0;
    return v >= INT_MAX ? INT_MAX : v <= INT_MIN ? INT_MIN : int(v);
}

int RoundToInt(double v) {
    return TruncateToInt(std::nearbyint(v));
}
