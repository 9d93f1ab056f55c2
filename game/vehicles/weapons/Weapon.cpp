#include "game/vehicles/weapons/Weapon.h"

#include <algorithm>

#include "engine/math/Maths.h"
#include "engine/objects/Now.h"
#include "game/battle/course/BattleEvents.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/vehicles/base/VehicleController.h"

// Heat limits only the player's own vehicle: one more shot mustn't bring it above 1.
bool Weapon::IsOverheat() const {
    if (!vehicleController->IsMain() || HeatingProgress <= 1 - vehicleController->GetHeating(shellType)) return false;
    Dispatcher::Send(EventId::WeaponOverheated, AboutWeapon{shellType});
    return true;
}

float Weapon::ReloadingTimeSeconds() const {
    return FIRE_RATE_SECONDS / vehicleController->GetROF(shellType);
}

void Weapon::UpdateReloadingProgress() {
    HeatingProgress = Clamp01(HeatingProgress - vehicleController->GetCooling(shellType) * Now::frameTime);
    if (IsReloaded) return void(ReloadingProgress = 1);  // time left over is lost if it doesn't fire at once
    if (ReloadingProgress < 1) ReloadingProgress += Now::frameTime / ReloadingTimeSeconds();
    if (ReloadingProgress < 1) return;
    IsReloaded = true;
    if (vehicleController->IsMain()) Dispatcher::Send(EventId::WeaponReloaded, AboutWeapon{shellType});
}

// Time that is left over from the reload counts towards the next shot. Otherwise most improvements wouldn't speed up a quick gun, which
// fires every few frames.
void Weapon::RegisterShot() {
    IsReloaded = false;
    ReloadingProgress = std::max(0.f, ReloadingProgress - 1);
    HeatingProgress += vehicleController->GetHeating(shellType);
}

void Weapon::InstantReload() {
    ReloadingProgress = 1;
    HeatingProgress = 0;
}
