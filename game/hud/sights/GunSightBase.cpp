#include "game/hud/sights/GunSightBase.h"

#include <cmath>

#include "engine/data/SceneClass.h"
#include "engine/math/Maths.h"
#include "game/battle/course/BattleController.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/hud/markers/ScreenPoint.h"
#include "game/link/profile/ProfileOperations.h"
#include "game/vehicles/base/VehicleController.h"

SCENE_CLASS(GunSightBase, InterfaceModuleBase)

void GunSightBase::WhenWoken() {
    InterfaceModuleBase::WhenWoken();
    Dispatcher::Subscribe(EventId::MainTankAppeared, this, &GunSightBase::OnMainTankAppeared);
    Dispatcher::Subscribe(EventId::BattleEnd, this, &GunSightBase::Hide);
    Dispatcher::Subscribe(EventId::TankKilled, this, &GunSightBase::OnTankKilled);
}

void GunSightBase::OnMainTankAppeared() {
    if (!ProfileInfo::IsBattleTutorial()) Show();
}

// The first lesson of the tutorial begins without a sight, which appears when the gun may be fired.
void GunSightBase::EachFrame() {
    if (wasGunSightEnabledForTutorialLesson || !BattleController::MyVehicle() || !ProfileInfo::IsBattleTutorial()) return;
    if (!BattleController::MyVehicle()->PrimaryFireIsOn) return;
    wasGunSightEnabledForTutorialLesson = true;
    Show();
}

void GunSightBase::OnTankKilled(const Kill& kill) {
    if (kill.victimId == BattleController::MyPlayerId()) OnOwnVehicleKilled();
}

void GunSightBase::GlideMark(SceneObject& mark, Vec3 worldPoint) {
    constexpr float leap = 200;               // interface units
    constexpr float share = 0.1f, rate = 60;  // fraction of the way per frame, at 60 frames a second
    const Vec3 from = mark.Position(), to = ScreenPoint(worldPoint).value_or(from);
    mark.Position(Distance(from, to) > leap ? to : Lerp(from, to, 1 - std::pow(1 - share, rate * Now::frameTime)));
}

void GunSightBase::PutMark(SceneObject& mark, Vec3 worldPoint) {
    if (const auto seen = ScreenPoint(worldPoint)) mark.Position(*seen);
}
