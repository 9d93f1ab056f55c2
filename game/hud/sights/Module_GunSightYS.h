#pragma once

#include "game/hud/sights/TwoStateGunSight.h"

// A single mark that follows the turret's direction with a delay, and moves onto the target.
class Module_GunSightYS : public TwoStateGunSight {
public:
    Ref<SceneObject> gunsightWrapper;
    float staticSpeed = 5;              // interface units a second for each unit that the mark is behind the turret's direction
    bool instantlySetPosition = false;  // the mark jumps to its place in the next frame, and then glides again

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
