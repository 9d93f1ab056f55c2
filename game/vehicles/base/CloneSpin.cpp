#include "game/vehicles/base/CloneSpin.h"

#include <cmath>

#include "engine/math/Maths.h"
#include "engine/objects/Now.h"

void CloneSpin::Store(Quat rotation) {
    const Quat delta = rotation * lastRotation.Inverse();
    const Vec3 half = Vec3{delta.x, delta.y, delta.z} * Sign(delta.w);  // the axis times the sine of half the angle, the short way round
    deltaRotationAxis = half.Normalised();
    deltaRotationMagnitude = 2 * std::asin(Clamp01(half.Length())) * Degrees;
    deltaRotationTime = Now::frameTime;
    lastRotation = rotation;
}

Vec3 CloneSpin::AngularVelocity() const {
    return deltaRotationTime > 0 ? deltaRotationAxis * (deltaRotationMagnitude * Radians / deltaRotationTime) : Vec3{};
}
