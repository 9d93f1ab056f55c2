// What the vehicle does each frame: the player's controls, its turret, its weapons.

#include <cmath>

#include "engine/math/Maths.h"
#include "game/battle/connection/BattleConnectManager.h"
#include "game/battle/course/BattleController.h"
#include "game/battle/course/BattleEvents.h"
#include "game/battle/course/GameDataBattle.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/foundation/tools/HelpTools.h"
#include "game/gui/controls/Input.h"
#include "game/link/profile/ProfileOperations.h"
#include "game/vehicles/base/PlayerControls.h"
#include "game/vehicles/base/VehicleController.h"
#include "game/vehicles/consumables/BattleConsumable.h"
#include "game/vehicles/consumables/ConsumableInfo.h"
#include "game/vehicles/weapons/AimingController.h"

void VehicleController::EachFrame() {
    if (!m_isInitialized || !NetView) return;
    if (EndIfInactive()) return;

    if (!IsMine()) {
        MoveClone();
        StoreCloneRotation();
    } else if (isAvailable) {
        if (!IsBot()) Aiming();  // BotAI calls it for bots
        UpdateEffects();
    }
    if (!isAvailable) return;

    for (auto& [type, weapon] : weapons) weapon.UpdateReloadingProgress();
    if (IsMain()) ObeyPlayer();
}

// Players who neither drive nor fire for long make room for others. Their own device ends their battle; if it has gone silent, the master
// removes them. The tutorial's battle waits for its player: nobody else wants the place, and it can't be played again.
bool VehicleController::EndIfInactive() {
    inactivityTime += Now::frameTime;
    if (inactivityTime <= GameData::maxInactivityTime) return false;
    if (IsMine()) {
        if (!IsMain() || !BattleController::PlayerInBattle() || ProfileInfo::IsBattleTutorial()) return false;
        BattleController::EndBattle(BattleController::EndBattleCause::Inactivity);
        return true;
    }
    if (Disconnect::BattleConnectManager::IsMasterClient()) Realtime().PutOut(OwnerId());
    return false;
}

void VehicleController::ObeyPlayer() {
    if (PlayerControls::GetButtonDown("Center Turret") ||
        (!ProfileInfo::isFireOnDoubleTap && PlayerControls::GetButtonDown("Double Tap"))) {
        TurretCentering = true;
        aimingController->ResetAutoaim();
    }
    TurretRotation();

    // Only kinds that fire in bursts ever set `burst`. Their burst also ends while the gun reloads, and the next shot starts another one.
    if (IsRequirePrimaryFire() && PrimaryFire()) {
        if (!burst) StartBurst();
    } else if (burst) {
        StopBurst();
    }

    if (PlayerControls::GetButtonDown("Use Consumable 1")) UseConsumableByIndex(0);
    if (PlayerControls::GetButtonDown("Use Consumable 2")) UseConsumableByIndex(1);
    if (PlayerControls::GetButtonDown("Use Consumable 3")) UseConsumableByIndex(2);
    if (PlayerControls::GetButtonDown("Use Super Weapon")) UseSuperWeaponByIndex(0);
}

// ---- Controls

static float Axis(CachedValueFrame<float>& cached, const char* action) {
    return cached.IsUpdated() ? cached.LastValue : cached.GetUpdatedValue(PlayerControls::GetAxis(action));
}
float VehicleController::XAxisControl() {
    return Axis(cachedXAxisControl, "Turn Left/Right");
}
float VehicleController::YAxisControl() {
    return Axis(cachedYAxisControl, "Move Forward/Backward");
}
float VehicleController::XAxisAltControl() {
    return Axis(cachedXAxisAltControl, "Strafe Left/Right");
}
float VehicleController::YAxisAltControl() {
    return Axis(cachedYAxisAltControl, "Turn Up/Down");
}

// Fingers and sticks set the turret's speed directly. A key can't, so with a key the turret accelerates: a tap of a tenth of a second turns
// it by two degrees, which is enough to correct the aim, and a held key reaches full speed almost at once.
float VehicleController::TurretAxisControl() {
    constexpr float acceleration = 400;  // degrees/s²
    const float axis = PlayerControls::GetAxis("Turret Rotation");
    const float answer = HelpTools::ApplySensitivity(axis, PlayerControls::turretRotationSensitivity);
    const float wanted = Clamp(answer, -1, 1) * TurretRotationSpeed(), sense = Sign(wanted);
    const bool byKey = Bravik::Input::InputPlayer()->IsActive(ControllerType::Keyboard);
    const float before = byKey ? Clamp(sense * turretSpeed, 0, std::abs(wanted)) : std::abs(wanted);
    const float now = std::min(before + acceleration * Now::frameTime, std::abs(wanted));
    turretSpeed = sense * now;
    return sense * (before + now) / 2 * Now::frameTime;
}

bool VehicleController::FireButtonPressed() const {
    const auto pressed = continuousFire ? &PlayerControls::GetButton : &PlayerControls::GetButtonDown;
    return pressed("Fire Primary") || (ProfileInfo::isFireOnDoubleTap && pressed("Double Tap"));
}

bool VehicleController::IsRequirePrimaryFire() {
    return PrimaryFireIsOn && FireButtonPressed();
}

// ---- Turret

float VehicleController::TurretRotationSpeedQualifier() {
    return isZoomed ? TurretRotationZoomSpeedQualifier() : turretRotationSpeedQualifier;
}

// When zoomed in, the turret turns more slowly the farther away the target is.
float VehicleController::TurretRotationZoomSpeedQualifier() {
    if (!TargetAimed()) return turretRotationSpeedQualifier * 0.5f;
    const float sqrDistance = (TargetPosition() - object.Position()).LengthSquared();
    return turretRotationSpeedQualifier * Clamp(TurretIndicationZoomSqrDist / std::max(sqrDistance, 1.f), 0.2f, 1);
}

// MaxSpeed() is the catalogue's speed divided by the speed ratio. Multiplying it by the ratio gives the catalogue's units again, unless the
// game server has replaced the default ratio.
float VehicleController::TurretRotationSpeed() {
    return MaxSpeed() * TurretRotationSpeedQualifier() * SpeedRatioLegacy();
}

bool VehicleController::NoteTurretMovement() {
    // A turret that follows a locked target never stands quite still.
    const float yaw = Turret()->pose.rotation.EulerAngles().y;
    const bool idle = HelpTools::Approximately(yaw, lastTurretLocalRotationY, aimingController->IsAutoAimOn() ? 0.005f : 0.000001f);
    constexpr EventOf<AboutPlayer> start = EventId::StartTurretRotation, stop = EventId::StopTurretRotation;
    if (idle != isTurretIdleFrameBefore) Dispatcher::Send(idle ? stop : start, AboutPlayer{data->playerId});
    lastTurretLocalRotationY = yaw;
    return isTurretIdleFrameBefore = idle;
}

void VehicleController::TurretRotation() {
    if (!Turret()) return;
    NoteTurretMovement();

    constexpr float straight = 0.01f;  // degrees
    Quat& rotation = Turret()->pose.rotation;
    const float yaw = rotation.EulerAngles().y;
    if (const float turn = TurretAxisControl(); turn != 0) {
        TurretCentering = false;
        rotation = Quat::Euler(0, yaw + turn, 0);
    } else if (TurretCentering) {
        TurretCentering = std::abs(DeltaAngle(yaw, 0)) > straight;
        rotation = Quat::Euler(0, MoveTowardsAngle(yaw, 0, TurretRotationSpeed() * Now::frameTime), 0);
    }
}

// ---- Weapons

Weapon& VehicleController::GetWeapon(ShellType shellType) {
    return weapons.at(shellType);
}

float VehicleController::GetROF(ShellType shellType) {
    constexpr float DEFAULT_ROCKET_FIRE_RATE = 6, CAR_ROCKET_FIRE_RATE = 12;  // shots a minute
    switch (shellType) {
        case ShellType::Usual:
            return ROF();
        case ShellType::Missile_SACLOS:
            return DEFAULT_ROCKET_FIRE_RATE;
        case ShellType::Missile_Med:
            return CAR_ROCKET_FIRE_RATE;
        case ShellType::IRCM:
            return IRCMROF();
        default:
            throw std::out_of_range("shellType");
    }
}

float VehicleController::WeaponReloadingProgress() const {
    const auto weapon = weapons.find(ShellType::Usual);
    return weapon == weapons.end() ? 0 : weapon->second.ReloadingProgress;
}

void VehicleController::SecondaryFire(ShellType shellType, int targetId, Vec3 aimPointLocalToTarget) {
    throw std::logic_error("SecondaryFire is not implemented for " + object.name);
}

Shared<BattleConsumable> VehicleController::GetConsumable(int consumableId) {
    const auto consumable = consumables.find(consumableId);
    return consumable == consumables.end() ? nullptr : consumable->second;
}

Shared<BattleConsumable> VehicleController::SuperWeaponBC() {
    return SuperWeaponInfo ? GetConsumable(SuperWeaponInfo->id) : nullptr;
}

bool VehicleController::UseConsumable(int consumableId) {
    const auto consumable = GetConsumable(consumableId);
    return consumable && consumable->Use();
}

bool VehicleController::UseConsumableByIndex(int index) {
    const auto& slots = BattleController::consumableSlots;
    return index >= 0 && index < std::ssize(slots) && UseConsumable(slots[index]);
}

bool VehicleController::UseSuperWeaponByIndex(int index) {
    const auto& slots = BattleController::superWeaponSlots;
    return index >= 0 && index < std::ssize(slots) && UseConsumable(slots[index]);
}
