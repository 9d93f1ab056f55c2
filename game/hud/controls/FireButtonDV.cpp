#include "game/hud/controls/FireButtonDV.h"

#include "engine/data/SceneClass.h"
#include "engine/sprites/ClippedSprite.h"
#include "game/battle/course/BattleController.h"
#include "game/vehicles/base/VehicleController.h"

SCENE_CLASS(FireButtonDV, TintedFireButton, reloadingCover)

// The cover lies on the upper part of the button, and is as large as the part of the reloading that is still to come.
void FireButtonDV::EachFrame() {
    if (!reloadingCover) return;
    const auto vehicle = BattleController::MyVehicle();
    const float progress = vehicle && IsReloading() ? vehicle->WeaponReloadingProgress() : 1;
    reloadingCover->clip = {0, progress, 1, 1 - progress};
    reloadingCover->Enabled(progress < 1);
}
