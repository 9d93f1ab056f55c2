#pragma once

#include "game/hud/sights/TwoStateGunSight.h"

// One mark: it trails the turret's direction, and moves onto what is aimed at.
class Module_GunSightYS : public TwoStateGunSight {
public:
    Ref<SceneObject> gunsightWrapper;
    float staticSpeed = 5;              // share of the way to the turret's direction, a second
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
