#pragma once

#include "engine/sprites/BaseSprite.h"
#include "game/hud/sights/TwoStateGunSight.h"

// A spaceship's sight: a fixed mark ahead, and on the target two rings that rotate in opposite directions.
class Module_GunSightOV : public TwoStateGunSight {
public:
    Ref<SceneObject> staticGunsight, targetGunsight;
    Ref<BaseSprite> innerSprite, outerSprite;
    float innerRotationSpeed = 50, outerRotationSpeed = -50;  // degrees a second

    void ShowTargetGunSight(Vec3 worldPoint, float /*distance*/) override { GlideMark(*targetGunsight, worldPoint); }
    void HideTargetGunSight() override { targetGunsight->Active(false); }  // until a vehicle is aimed at again
    void ShowStaticGunSight(Vec3 worldPoint) override;

    void WhenWoken() override;
    void EachFrame() override;

protected:
    void ShowState(States /*previous*/) override { targetGunsight->Active(State() == States::Target); }
    void OnMainTankAppeared() override;
    void OnOwnVehicleKilled() override;

private:
    void OnMyTankRespawned() { staticGunsight->Active(true); }
};
