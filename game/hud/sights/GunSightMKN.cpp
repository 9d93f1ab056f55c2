#include "game/hud/sights/GunSightMKN.h"

#include "engine/data/SceneClass.h"
#include "game/battle/course/BattleController.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/vehicles/base/VehicleController.h"

SCENE_CLASS(GunSightMKN, Component, sprMissileAimed, missileAimedActiveColor, missileAimedInactiveColor)

static constexpr auto missile = GunShellInfo::ShellType::Missile_SACLOS;

void GunSightMKN::WhenWoken() {
    Dispatcher::Subscribe(EventId::SACLOSLaunchRequired, this, &GunSightMKN::OnSACLOSLaunchRequired);
    Dispatcher::Subscribe(EventId::SecondaryWeaponUsed, this, &GunSightMKN::OnSecondaryWeaponUsed);
    sprMissileAimed->colour = missileAimedInactiveColor;
}

// Called for each new target, when a target is lost, and when the next missile is ready.
void GunSightMKN::OnSACLOSLaunchRequired(bool isRequired) {
    const auto vehicle = BattleController::MyVehicle();
    const bool lit = isRequired && vehicle && vehicle->GetWeapon(missile).IsReady();
    sprMissileAimed->colour = lit ? missileAimedActiveColor : missileAimedInactiveColor;
}

void GunSightMKN::OnSecondaryWeaponUsed(const SecondaryShot& shot) {
    if (shot.playerId == BattleController::MyPlayerId() && shot.shellType == missile) sprMissileAimed->colour = missileAimedInactiveColor;
}
