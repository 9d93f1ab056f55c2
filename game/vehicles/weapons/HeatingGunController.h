#pragma once

#include "game/vehicles/base/VehicleController.h"

class Shell;

// A vehicle whose gun fires in bursts, from its muzzles in turn, and heats up: cars and all that flies. A burst is told only when it
// begins and ends; every client fires its own copies of the shells.
class HeatingGunController : public VehicleController {
public:
    float gunHeatPerShot = 0.1f, coolingSpeed = 0.3f;  // shares of the full heat: a shot, a second

    void StartBurst() override;
    void StopBurst() override;
    float GetHeating(ShellType shellType) override;
    float GetCooling(ShellType shellType) override { return shellType == ShellType::Usual ? coolingSpeed : 0; }
    float WeaponReloadingProgress() const override;  // here the gun's heat: 0 is cold, and ready to fire

protected:
    bool RegisterGunShot();  // false while the gun isn't ready
    void ShowReloading(ShellType shellType);
    static Ref<SceneObject> NextPoint(const std::vector<Ref<SceneObject>>& points, int& index);  // in turn; none without any
    Quat RotationToAim(const Ref<SceneObject>& point);      // from there toward the target; without one the point's own
    Task<Ref<Shell>> AwaitShell(std::string templateName);  // none when the vehicle has died meanwhile
    int TakeLeftAttack();                                   // whole points that the fractions of its shots have added up to
    int currentShotPointIndex = 0;

private:
    float attackLeft = 0;
};
