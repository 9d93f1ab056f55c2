#pragma once

#include "engine/sprites/BaseSprite.h"
#include "game/hud/sights/GunSightBase.h"

// A sight with a single mark on the target. The mark is a little smaller at a distance.
class ScaledGunSight : public GunSightBase {
public:
    float minGunsightScale = 0.8f, maxGunsightScale = 1;

    void ShowTargetGunSight(Vec3 worldPoint, float distance) override;
    void HideTargetGunSight() override { Mark()->object.Active(false); }

    static float DistanceScale(float distance, float smallest, float largest);

protected:
    // The scale of the mark's picture at full size. The mark's object has a scale below 0.5 in its template, so the picture is never
    // enlarged.
    static constexpr float PICTURE_SCALE = 2;

    virtual Ref<BaseSprite> Mark() const = 0;
    virtual void ScaleMark(float distance);
    void OnOwnVehicleKilled() override { HideTargetGunSight(); }
};

class Module_GunSightQL : public ScaledGunSight {
public:
    Ref<BaseSprite> targetGunSight;

protected:
    Ref<BaseSprite> Mark() const override { return targetGunSight; }
};

class Module_GunSightPZ : public ScaledGunSight {
public:
    Ref<BaseSprite> gunsightWrapper;

protected:
    Ref<BaseSprite> Mark() const override { return gunsightWrapper; }
};
