#pragma once

#include "engine/math/Vec.h"
#include "engine/objects/Tracked.h"

struct IProgressBar;

// The marks of a battle's sight: the static one shows where the weapon points, the other one the target that it aims at. Each edition has
// its own.
struct IGunSight {
    virtual ~IGunSight() = default;
    virtual void ShowTargetGunSight(Vec3 worldPoint, float distance) = 0;  // in metres: some marks shrink with it
    virtual void HideTargetGunSight() = 0;
    virtual void ShowStaticGunSight(Vec3 worldPoint) = 0;
    virtual void HideStaticGunSight() = 0;
    virtual Ref<IProgressBar> TargetLockedProgressBar() const = 0;  // none in most editions
};
