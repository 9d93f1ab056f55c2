#pragma once

#include "engine/math/Vec.h"

// A wheel that can tell where it leaves its mark.
struct ISkidmarksHittable {
    virtual ~ISkidmarksHittable() = default;
    virtual bool HasSkidmarksPoint() const = 0;  // a SkidmarksPoint has claimed it
    virtual void HasSkidmarksPoint(bool value) = 0;
    virtual bool IsHitGround() const = 0;
    virtual bool TryGetGroundTouchHit(Vec3& point, Vec3& normal) = 0;
};
