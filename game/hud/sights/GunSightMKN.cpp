#include "game/hud/sights/GunSightMKN.h"

#include "engine/data/SceneClass.h"
#include "game/battle/course/BattleController.h"
#include "game/battle/course/BattleEvents.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/vehicles/base/VehicleController.h"

SCENE_CLASS(GunSightMKN, Component, sprMissileAimed, missileAimedActiveColor, missileAimedInactiveColor)

static constexpr auto missile = GunShellInfo::ShellType::Missile_SACLOS;

void GunSightMKN::WhenWoken() {
    Dispatcher::Subscribe(EventId::SACLOSLaunchRequired, {this, &GunSightMKN::OnSACLOSLaunchRequired});
    Dispatcher::Subscribe(EventId::SecondaryWeaponUsed, {this, &GunSightMKN::OnSecondaryWeaponUsed});
    sprMissileAimed->colour = missileAimedInactiveColor;
}

// Comes with each new target, when it is lost, and when the next missile is ready.
void GunSightMKN::OnSACLOSLaunchRequired(EventId, EventInfo* info) {
    const auto* required = info->As<EventInfo_B>();
    if (!required) return;
    launchRequired = required->bool1;
    const auto vehicle = BattleController::MyVehicle();
    const bool lit = launchRequired && vehicle && vehicle->GetWeapon(missile).IsReady();
    sprMissileAimed->colour = lit ? missileAimedActiveColor : missileAimedInactiveColor;
}

void GunSightMKN::OnSecondaryWeaponUsed(EventId, EventInfo* info) {
    const auto shot = SecondaryShot::Of(info);
    if (shot && shot->playerId == BattleController::MyPlayerId() && shot->shellType == missile)
        sprMissileAimed->colour = missileAimedInactiveColor;
}
