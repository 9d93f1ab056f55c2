#include "game/hud/sights/Module_GunSightDV.h"

#include "engine/data/SceneClass.h"
#include "engine/math/Maths.h"
#include "engine/physics/Physics.h"
#include "game/battle/course/BattleController.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/hud/markers/ScreenPoint.h"
#include "game/link/profile/ProfileOperations.h"
#include "game/link/texts/Localizer.h"
#include "game/vehicles/base/VehicleController.h"

SCENE_CLASS(Module_GunSightDV, InterfaceModuleBase, targetGunSight, lblDistance, minGunsightScale, maxGunsightScale, freeColor, aimedColor)

void Module_GunSightDV::WhenWoken() {
    InterfaceModuleBase::WhenWoken();
    Dispatcher::Subscribe(EventId::MainTankAppeared, {this, &Module_GunSightDV::OnMainTankAppeared});
    Dispatcher::Subscribe(EventId::BattleEnd, {this, &Module_GunSightDV::Hide});
    Dispatcher::Subscribe(EventId::ZoomStateChanged, {this, &Module_GunSightDV::OnZoomStateChanged});
    State(States::Standart);
}

void Module_GunSightDV::State(States value) {
    state = value;
    targetGunSight->picture = state == States::Zoomed ? "gunsight_zoomed" : "gunsight_standart";
    if (state == States::Zoomed) targetGunSight->scale = {2, 2, 1};
}

void Module_GunSightDV::ShowTargetGunSight(Vec3 worldPoint, float distance) {
    aimed = true;
    aimPoint = worldPoint;
    aimDistance = distance;
}

// After the camera has moved, since the mark stands still on what it shows.
void Module_GunSightDV::EachFrameLate() {
    const auto vehicle = BattleController::MyVehicle();
    const bool shown = vehicle && vehicle->IsAvailable();
    targetGunSight->object.Active(shown);
    if (!shown) return;
    if (!aimed) AimAlongGun();
    Draw();
}

// The way that a shell takes when there is no target.
void Module_GunSightDV::AimAlongGun() {
    const auto vehicle = BattleController::MyVehicle();
    const Vec3 gun = vehicle->ShotPoint()->Position(), ahead = vehicle->CannonEnd()->Rotation().Forward();
    const auto hit = Physics::Ray(gun, ahead, vehicle->MaxAimDistance(), vehicle->hitMask);
    aimDistance = hit ? hit.distance : vehicle->MaxAimDistance();
    aimPoint = gun + ahead * aimDistance;
}

void Module_GunSightDV::Draw() {
    // 1. On something far away it is a little smaller.
    if (state == States::Standart) {
        const float scale = 2 * Clamp(25 / aimDistance, minGunsightScale, maxGunsightScale);
        targetGunSight->scale = {scale, scale, 1};
    }

    // 2. To where the point is seen: a far way in one leap, a short one by a tenth in each sixtieth of a second.
    constexpr float leap = 200;
    const float share = 1 - std::pow(0.9f, Now::frameTime * 60);
    const Vec3 from = targetGunSight->object.Position(), to = ScreenPoint(aimPoint).value_or(from);
    targetGunSight->object.Position(Distance(from, to) > leap ? to : Lerp(from, to, share));

    // 3. What it tells.
    targetGunSight->colour = aimed ? aimedColor : freeColor;
    lblDistance->object.pose.position.x = targetGunSight->Area().Right() + 12;
    if (const int metres = RoundToInt(aimDistance); metres != std::exchange(shownMetres, metres))
        lblDistance->text = Localizer::GetText("lblMetres", {std::to_string(metres)});
}

void Module_GunSightDV::OnMainTankAppeared() {
    if (ProfileInfo::IsBattleTutorialCompleted()) Show();
}

// The first lesson begins without a sight: it comes when the gun may be fired.
void Module_GunSightDV::EachFrame() {
    if (wasGunSightEnabledForTutorialLesson || !BattleController::MyVehicle() || ProfileInfo::IsBattleTutorialCompleted()) return;
    if (!BattleController::MyVehicle()->PrimaryFireIsOn) return;
    wasGunSightEnabledForTutorialLesson = true;
    Show();
}

void Module_GunSightDV::OnZoomStateChanged(EventId, EventInfo* info) {
    if (const auto* zoomed = info->As<EventInfo_B>()) State(zoomed->bool1 ? States::Zoomed : States::Standart);
}
