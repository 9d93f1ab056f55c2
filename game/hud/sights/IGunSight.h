#pragma once

#include "engine/math/Vec.h"
#include "engine/objects/Tracked.h"

struct IProgressBar;

// The marks of a gun sight: the static one shows where the weapon points, the other one marks the target. Most editions have a sight of
// their own.
struct IGunSight {
    virtual ~IGunSight() = default;
    virtual void ShowTargetGunSight(Vec3 worldPoint, float distance) = 0;  // metres; some marks shrink with the distance
    virtual void HideTargetGunSight() = 0;
    virtual void ShowStaticGunSight(Vec3 worldPoint) = 0;
    virtual void HideStaticGunSight() = 0;
    virtual Ref<IProgressBar> TargetLockedProgressBar() const = 0;  // null in most editions
};
