#include "game/hud/panels/SelfCarProgressBars.h"

#include "engine/data/SceneClass.h"
#include "game/gui/labels/ProgressBar.h"
#include "game/vehicles/cars/CarController.h"

SCENE_CLASS(SelfCarProgressBars, SelfTankProgressBars, rocketReloadProgressBar)

void SelfCarProgressBars::ShowReloading(VehicleController& vehicle) {
    SelfTankProgressBars::ShowReloading(vehicle);
    if (const auto rocket = vehicle.weapons.find(CarController::SECONDARY_WEAPON_SHELL); rocket != vehicle.weapons.end())
        rocketReloadProgressBar->Percentage(rocket->second.ReloadingProgress);
}
