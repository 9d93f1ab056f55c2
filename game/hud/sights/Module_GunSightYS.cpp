#include "game/hud/sights/Module_GunSightYS.h"

#include "engine/data/SceneClass.h"
#include "engine/math/Maths.h"
#include "game/battle/course/BattleController.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/hud/markers/ScreenPoint.h"
#include "game/vehicles/base/VehicleController.h"

SCENE_CLASS(Module_GunSightYS, TwoStateGunSight, gunsightWrapper, staticSpeed, instantlySetPosition)

void Module_GunSightYS::WhenWoken() {
    TwoStateGunSight::WhenWoken();
    Dispatcher::Subscribe(EventId::TankRespawned, this, &Module_GunSightYS::OnTankRespawned);
    Dispatcher::Subscribe(EventId::OnStatTableChangeVisibility, this, &Module_GunSightYS::GiveWayToStatTable);
}

void Module_GunSightYS::EachFrameLate() {
    constexpr float farAhead = 2000;  // metres
    const auto vehicle = BattleController::MyVehicle();
    if (vehicle) ShowStaticGunSight(vehicle->Turret()->Position() + vehicle->Turret()->Rotation().Forward() * farAhead);
}

void Module_GunSightYS::ShowTargetGunSight(Vec3 worldPoint, float) {
    gunsightWrapper->Active(true);
    GlideMark(*gunsightWrapper, worldPoint);
}

void Module_GunSightYS::ShowStaticGunSight(Vec3 worldPoint) {
    const auto seen = ScreenPoint(worldPoint);
    if (State() != States::Static || !seen) return;
    const float share = std::exchange(instantlySetPosition, false) ? 1 : staticSpeed * Now::smoothFrameTime;
    gunsightWrapper->Position(Lerp(gunsightWrapper->Position(), *seen, share));
}

void Module_GunSightYS::ShowState(States previous) {
    // One mark serves both states. After a target it shows the turret's direction again; otherwise it stays hidden until a vehicle appears.
    if (previous == States::Target && State() == States::Static) gunsightWrapper->Active(true);
}

void Module_GunSightYS::OnMainTankAppeared() {
    TwoStateGunSight::OnMainTankAppeared();
    Appear();
}

void Module_GunSightYS::OnTankRespawned(int playerId) {
    if (playerId != BattleController::MyPlayerId()) return;
    State(States::Static);
    Appear();
}

void Module_GunSightYS::Appear() {
    instantlySetPosition = true;
    gunsightWrapper->Active(true);
}
