#pragma once

#include "game/hud/sights/TwoStateGunSight.h"

// A single mark that follows the turret's direction with a delay, and moves onto the target.
class Module_GunSightYS : public TwoStateGunSight {
public:
    Ref<SceneObject> gunsightWrapper;
    float staticSpeed = 5;              // fraction of the way to the turret's direction, per second
    bool instantlySetPosition = false;  // once, in the next frame

    void ShowTargetGunSight(Vec3 worldPoint, float distance) override;
    void HideTargetGunSight() override {}
    void ShowStaticGunSight(Vec3 worldPoint) override;
    void HideStaticGunSight() override { gunsightWrapper->Active(false); }

    void WhenWoken() override;
    void EachFrameLate() override;

protected:
    void ShowState(States previous) override;
    void OnMainTankAppeared() override;
    void OnOwnVehicleKilled() override { gunsightWrapper->Active(false); }

private:
    void OnTankRespawned(int playerId);
    void Appear();
};
