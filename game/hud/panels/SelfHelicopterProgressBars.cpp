#include "game/hud/panels/SelfHelicopterProgressBars.h"

#include "engine/data/SceneClass.h"
#include "game/gui/labels/ProgressBar.h"
#include "game/vehicles/base/VehicleController.h"

SCENE_CLASS(SelfHelicopterProgressBars, SelfTankProgressBars, ircmReloadProgressBar)

void SelfHelicopterProgressBars::ShowReloading(VehicleController& vehicle) {
    weaponReloadProgressBar->Percentage(vehicle.GetWeapon(GunShellInfo::ShellType::Missile_SACLOS).ReloadingProgress);
    ircmReloadProgressBar->Percentage(vehicle.GetWeapon(GunShellInfo::ShellType::IRCM).ReloadingProgress);
}
