#include "game/hud/panels/SelfTankProgressBars.h"

#include "engine/data/SceneClass.h"
#include "engine/sprites/TextMesh.h"
#include "game/battle/course/BattleController.h"
#include "game/gui/labels/ProgressBar.h"
#include "game/link/texts/Localizer.h"
#include "game/vehicles/base/VehicleController.h"

SCENE_CLASS(SelfTankProgressBars, Component, armorProgressBar, weaponReloadProgressBar, lblArmor)

void SelfTankProgressBars::EachFrame() {
    const auto vehicle = BattleController::MyVehicle();
    if (!vehicle) return;
    const int armor = std::max(vehicle->Armor(), 0), maxArmor = std::max(vehicle->MaxArmor(), 1);
    armorProgressBar->Percentage(float(armor) / float(maxArmor));
    ShowReloading(*vehicle);
    if (armor == shownArmor && maxArmor == shownMaxArmor) return;
    shownArmor = armor;
    shownMaxArmor = maxArmor;
    lblArmor->text = Localizer::GetText("lblArmor") + " " + std::to_string(armor) + " / " + std::to_string(maxArmor);
}

void SelfTankProgressBars::ShowReloading(VehicleController& vehicle) {
    weaponReloadProgressBar->Percentage(vehicle.WeaponReloadingProgress());
}
