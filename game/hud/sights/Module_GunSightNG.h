#pragma once

#include "engine/sprites/SlicedSprite.h"
#include "game/hud/sights/TwoStateGunSight.h"

class VehicleController;

// A crosshair between two braces that close while the gun reloads, and a frame around the locked target.
class Module_GunSightNG : public TwoStateGunSight {
public:
    Ref<SceneObject> gunsightWrapper;
    Ref<BaseSprite> leftBrace, rightBrace, sprCrosshair;
    float additiveX = 40;  // how far the braces spring apart at a shot
    Ref<SceneObject> targetLockGunsightWrapper;
    Ref<SlicedSprite> targetLockGunsight;
    Vec2 minTargetLockGunsightSize;

    void ShowTargetGunSight(Vec3 worldPoint, float distance) override;
    void HideTargetGunSight() override {}
    void ShowStaticGunSight(Vec3 worldPoint) override;
    void HideStaticGunSight() override { gunsightWrapper->Active(false); }

    void WhenWoken() override;
    void EachFrame() override;

protected:
    void ShowState(States previous) override;

private:
    void OnTargetLockChanged(const LockOn& lock);
    void MoveBraces(float reloaded);
    void FrameLockedTarget();

    float initialPos = 0, maxPos = 0;  // of the braces, from the middle
    Ref<VehicleController> lockedTarget;
};
