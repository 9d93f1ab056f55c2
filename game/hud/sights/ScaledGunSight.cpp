#include "game/hud/sights/ScaledGunSight.h"

#include "engine/data/SceneClass.h"
#include "engine/math/Maths.h"

SCENE_CLASS(ScaledGunSight, GunSightBase, minGunsightScale, maxGunsightScale)
SCENE_CLASS(Module_GunSightQL, ScaledGunSight, targetGunSight)
SCENE_CLASS(Module_GunSightPZ, ScaledGunSight, gunsightWrapper)

void ScaledGunSight::ShowTargetGunSight(Vec3 worldPoint, float distance) {
    Mark()->object.Active(true);
    ScaleMark(distance);
    GlideMark(Mark()->object, worldPoint);
}

float ScaledGunSight::DistanceScale(float distance, float smallest, float largest) {
    constexpr float fullSizeAt = 25;  // metres
    return distance > 0 ? Clamp(fullSizeAt / distance, smallest, largest) : largest;
}

void ScaledGunSight::ScaleMark(float distance) {
    const float scale = PICTURE_SCALE * DistanceScale(distance, minGunsightScale, maxGunsightScale);
    Mark()->scale = {scale, scale, 1};
}
