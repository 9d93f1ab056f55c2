#include "game/vehicles/weapons/HeatingGunController.h"

#include <cmath>

#include "engine/data/SceneClass.h"
#include "engine/math/Maths.h"
#include "game/battle/connection/GameManager.h"
#include "game/battle/course/BattleEvents.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/foundation/tools/CollectionExtensions.h"
#include "game/vehicles/shells/Shell.h"
#include "game/vehicles/shells/ShellPoolManager.h"

SCENE_CLASS(HeatingGunController, VehicleController, gunHeatPerShot, coolingSpeed)

// Improvements that let the gun fire faster don't make it overheat sooner, or it would pause for longer and fire as often as before.
float HeatingGunController::GetHeating(ShellType shellType) {
    if (shellType != ShellType::Usual) return 0;
    const auto info = VehicleInfo();
    const float plainRate = info ? info->baseParams[::VehicleInfo::VehicleParameter::RoF] : 0;
    return plainRate > 0 && ROF() > plainRate ? gunHeatPerShot * plainRate / ROF() : gunHeatPerShot;
}

bool HeatingGunController::RegisterGunShot() {
    if (IsMine() && FireButtonPressed()) MarkActivity();  // shots of a gun that fires by itself don't show that the player is active
    Weapon& weapon = GetWeapon(DefaultShellType());
    if (!weapon.IsReady()) return false;
    weapon.RegisterShot();
    return true;
}

// The first guns do ten or twenty points a shot, so an improvement that was paid for may add less than one point. Attack() is a whole
// number, because that is what the others receive. Only the player's own device knows the fraction.
int HeatingGunController::TakeLeftAttack() {
    if (!IsMain() || Attack() <= 0) return 0;
    using enum ::VehicleInfo::VehicleParameter;
    float whole = 0;
    const float exact = CollectionExtensions::GetValueOrDefault(GameManager::mainVehicleParameters, Damage);
    attackLeft = std::modf(attackLeft + std::fmod(exact, 1.f), &whole);
    return TruncateToInt(whole);
}

float HeatingGunController::WeaponReloadingProgress() const {
    const auto gun = weapons.find(ShellType::Usual);
    return gun == weapons.end() ? 0 : gun->second.HeatingProgress;
}

Ref<SceneObject> HeatingGunController::NextPoint(const std::vector<Ref<SceneObject>>& points, int& index) {
    if (points.empty()) return {};
    const int count = int(points.size());
    return points[std::exchange(index, (index + 1) % count) % count];
}

Quat HeatingGunController::RotationToAim(const Ref<SceneObject>& point) {
    return TargetAimed() ? Quat::Look(TargetPosition() - point->Position(), point->Rotation().Up()) : point->Rotation();
}

Task<Ref<Shell>> HeatingGunController::AwaitShell(std::string templateName) {
    const auto shell = co_await ShellPoolManager::GetShell(std::move(templateName));
    if (Alive() && IsAvailable()) co_return shell;
    ShellPoolManager::ReturnToPool(shell);
    co_return {};
}

void HeatingGunController::StartBurst() {
    Dispatcher::Send(EventId::StartBurstAimedFire, AimedBurst{data->playerId, primaryShellInfo.type, TargetId()},
                     Dispatcher::EventTargetType::ToAll);
}

void HeatingGunController::StopBurst() {
    Dispatcher::Send(EventId::StopBurstFire, BurstFire{data->playerId, primaryShellInfo.type}, Dispatcher::EventTargetType::ToAll);
}
