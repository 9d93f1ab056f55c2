// What the vehicle does each frame: the player's controls, its turret, its weapons, its engine's sound.

#include <cmath>

#include "engine/math/Maths.h"
#include "engine/sound/AudioSource.h"
#include "game/battle/connection/BattleConnectManager.h"
#include "game/battle/course/BattleController.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/foundation/options/GameData.h"
#include "game/foundation/tools/HelpTools.h"
#include "game/hangar/settings/Settings.h"
#include "game/hud/cameras/BattleCamera.h"
#include "game/hud/controls/Input.h"
#include "game/hud/panels/BattleGUI.h"
#include "game/hud/panels/BattleSettings.h"
#include "game/link/profile/ProfileInfo.h"
#include "game/vehicles/base/VehicleController.h"
#include "game/vehicles/consumables/BattleConsumable.h"

namespace Input = Bravik::Input;

void VehicleController::EachFrame() {
    if (!m_isInitialized || !NetView) return;
    if (EndIfInactive()) return;

    if (!IsMine()) {
        MoveClone();
    } else if (isAvailable) {
        if (!IsBot()) Aiming();
        UpdateEffects();
    }
    if (!isAvailable) return;

    for (auto& [type, weapon] : weapons) weapon.UpdateReloadingProgress();
    if (IsMain()) ObeyPlayer();
}

// Whoever neither drives nor fires for long makes room for others. The owner ends his battle by himself; when nothing
// comes from him any more, the master puts him out.
bool VehicleController::EndIfInactive() {
    inactivityTime += Now::frameTime;
    if (inactivityTime <= GameData::maxInactivityTime) return false;
    if (IsMine()) {
        if (!IsMain() || !BattleController::PlayerInBattle()) return false;
        BattleController::EndBattle(BattleController::EndBattleCause::Inactivity);
        return true;
    }
    if (Disconnect::BattleConnectManager::IsMasterClient()) Realtime().PutOut(OwnerId());
    return false;
}

void VehicleController::ObeyPlayer() {
    if (Input::GetButtonDown("Center Turret") || (!ProfileInfo::isFireOnDoubleTap && Input::GetButtonDown("Double Tap"))) {
        TurretCentering = true;
        if (aimingController) aimingController->ResetAutoaim();
    }
    TurretRotation();

    if (IsRequirePrimaryFire() && PrimaryFire()) {
        if (!burst) StartBurst();
    } else if (burst) {
        StopBurst();
    }

    if (Input::GetButtonDown("Use Consumable 1")) UseConsumableByIndex(0);
    if (Input::GetButtonDown("Use Consumable 2")) UseConsumableByIndex(1);
    if (Input::GetButtonDown("Use Consumable 3")) UseConsumableByIndex(2);
    if (Input::GetButtonDown("Use Super Weapon")) UseSuperWeaponByIndex(0);
}

// ---- Controls

float VehicleController::XAxisControl() {
    return Input::GetAxis("Turn Left/Right");
}

float VehicleController::YAxisControl() {
    return Input::GetAxis("Move Forward/Backward");
}

float VehicleController::TurretAxisControl() {
    const float axis = BattleGUI::IsWindowOnScreen() ? 0 : Input::GetAxis("Turret Rotation");
    if (axis == 0) return 0;
    const float answer =
        BattleSettings::Instance ? HelpTools::ApplySensitivity(axis, BattleSettings::Instance->TurretRotationSensitivity()) : axis;
    return Clamp(answer, -1, 1) * TurretRotationSpeed() * Now::frameTime;
}

bool VehicleController::FireButtonPressed() {
    const auto pressed = continuousFire ? &Input::GetButton : &Input::GetButtonDown;
    return pressed("Fire Primary") || (ProfileInfo::isFireOnDoubleTap && pressed("Double Tap"));
}

bool VehicleController::IsRequirePrimaryFire() {
    return PrimaryFireIsOn && FireButtonPressed() && (IsBot() || !BattleGUI::IsWindowOnScreen());
}

// ---- Turret

// In zoom it turns slower the farther the target is away.
float VehicleController::TurretRotationSpeedQualifier() {
    const auto camera = BattleCamera::Instance;
    if (!IsMain() || !camera || !camera->IsZoomed()) return turretRotationSpeedQualifier;
    if (!TargetAimed()) return turretRotationSpeedQualifier * 0.5f;
    const float sqrDistance = (TargetPosition() - object.Position()).LengthSquared();
    return turretRotationSpeedQualifier * Clamp(camera->TurretIndicationZoomSqrDist() / std::max(sqrDistance, 1.f), 0.2f, 1);
}

float VehicleController::TurretRotationSpeed() {
    return MaxSpeed() * TurretRotationSpeedQualifier() * SpeedRatioLegacy();
}

void VehicleController::TurretRotation() {
    const auto turret = Turret();
    if (!turret) return;
    constexpr float straight = 0.01f;  // degrees
    const float yaw = turret->pose.rotation.EulerAngles().y;

    // Others hear when it begins to turn and when it stands again.
    const bool idle = HelpTools::Approximately(yaw, lastTurretLocalRotationY);
    if (idle != isTurretIdleFrameBefore)
        Dispatcher::Send(idle ? EventId::StopTurretRotation : EventId::StartTurretRotation, EventInfo_I(data->playerId));
    isTurretIdleFrameBefore = idle;
    lastTurretLocalRotationY = yaw;

    if (const float turn = TurretAxisControl(); turn != 0) {
        TurretCentering = false;
        turret->pose.rotation = Quat::Euler(0, yaw + turn, 0);
    } else if (TurretCentering) {
        TurretCentering = std::abs(DeltaAngle(yaw, 0)) > straight;
        turret->pose.rotation = Quat::Euler(0, MoveTowardsAngle(yaw, 0, TurretRotationSpeed() * Now::frameTime), 0);
    }
}

// ---- Weapons

Weapon& VehicleController::GetWeapon(ShellType shellType) {
    return weapons.at(shellType);
}

float VehicleController::GetROF(ShellType shellType) {
    constexpr float DEFAULT_ROCKET_FIRE_RATE = 6;
    switch (shellType) {
        case ShellType::Usual:
            return ROF();
        case ShellType::Missile_SACLOS:
            return DEFAULT_ROCKET_FIRE_RATE;
        case ShellType::IRCM:
            return IRCMROF();
        default:
            throw std::out_of_range("shellType");
    }
}

float VehicleController::WeaponReloadingProgress() {
    const auto weapon = weapons.find(ShellType::Usual);
    return weapon == weapons.end() ? 0 : weapon->second.ReloadingProgress;
}

bool VehicleController::UseConsumable(int consumableId) {
    const auto consumable = consumables.find(consumableId);
    return consumable != consumables.end() && consumable->second->Use();
}

bool VehicleController::UseConsumableByIndex(int index) {
    const auto& items = ProfileInfo::consumableInventoryPanelItems;
    return index < static_cast<int>(items.size()) && UseConsumable(items[index]);
}

bool VehicleController::UseSuperWeaponByIndex(int index) {
    const auto& items = ProfileInfo::superWeaponsInventoryPanelItems;
    return index < static_cast<int>(items.size()) && UseConsumable(items[index]);
}

// ---- Engine

void VehicleController::SetEngineAudio() {
    if (!engineSound) return;
    engineAudio = object.Add<AudioSource>();
    engineAudio->clip = engineSound;
    engineAudio->loop = true;
    engineAudio->playWhenShown = false;
    engineAudio->spatialBlend = 1;
    engineAudio->maxDistance = 65;
    SetEngineNoise(0);
}

void VehicleController::SetEngineNoise(float load) {
    if (!engineAudio) return;
    engineAudio->pitch = Lerp(1.f, 1.15f, load);
    engineAudio->volume = Settings::SoundVolume() * Lerp(0.5f, 1.f, load);
}
