#pragma once

#include "game/vehicles/base/VehicleController.h"

class Shell;

// Cars and everything that flies. Their gun fires in bursts, from its muzzles in turn, and heats up. Owners only send the start and the end
// of a burst, and every device fires its own copies of the shells.
class HeatingGunController : public VehicleController {
public:
    float gunHeatPerShot = 0.1f, coolingSpeed = 0.3f;  // shares of the full heat, for each shot and each second

    void StartBurst() override;
    void StopBurst() override;
    float GetHeating(ShellType shellType) override;
    float GetCooling(ShellType shellType) override { return shellType == ShellType::Usual ? coolingSpeed : 0; }
    float WeaponReloadingProgress() const override;  // here this is the gun's heat: 0 is cold

protected:
    bool RegisterGunShot();                                                                      // false while the gun isn't ready
    static Ref<SceneObject> NextPoint(const std::vector<Ref<SceneObject>>& points, int& index);  // used in turn; null if there are none
    Quat RotationToAim(const Ref<SceneObject>& point);      // from `point` towards the target; without a target, the rotation of `point`
    Task<Ref<Shell>> AwaitShell(std::string templateName);  // null if the vehicle has died meanwhile
    int TakeLeftAttack();                                   // whole points of damage that the fractions of its shots have added up to
    int currentShotPointIndex = 0;
    int burstTargetId = -1;  // -1 if it fires at nobody. Other players' shells are bent towards this vehicle

private:
    float attackLeft = 0;
};
