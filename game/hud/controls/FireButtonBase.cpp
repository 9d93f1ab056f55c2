#include "game/hud/controls/FireButtonBase.h"

#include "engine/data/SceneClass.h"
#include "engine/input/InputMap.h"
#include "engine/math/Maths.h"
#include "engine/sprites/TextMesh.h"
#include "game/battle/course/BattleController.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/foundation/time/RoutineHelper.h"
#include "game/gui/controls/Input.h"
#include "game/vehicles/base/VehicleController.h"

SCENE_CLASS(FireButtonBase, Component, fireButton, sprFireButton, shellType, areaScalingQualifier)

void FireButtonBase::WhenWoken() {
    touchController = Bravik::Input::TouchController();
    fireButton->OnUp += {this, &FireButtonBase::FireButton_Up};
    fireButton->OnDown += {this, &FireButtonBase::FireButton_Down};
    Dispatcher::Subscribe(EventId::WeaponReloaded, this, &FireButtonBase::OnReloaded);
}

void FireButtonBase::WhenEnabled() {
    InputMap::InputSourceUpdateEvent += {this, &FireButtonBase::InputMap_InputSourceUpdateEvent};
}

void FireButtonBase::WhenDisabled() {
    InputMap::InputSourceUpdateEvent -= {this, &FireButtonBase::InputMap_InputSourceUpdateEvent};
    Press(false);  // nothing else would release it
}

void FireButtonBase::InputMap_InputSourceUpdateEvent() {
    Press(fireButton->IsPressed());
}

void FireButtonBase::Press(bool pressed) {
    if (touchController) touchController->SetButtonValue(int(shellType), pressed);
}

bool FireButtonBase::IsReloading() const {
    const auto vehicle = BattleController::MyVehicle();
    return isReloading || (vehicle && vehicle->weapons.contains(shellType) && !vehicle->GetWeapon(shellType).IsReloaded);
}

void FireButtonBase::OnReloaded(const AboutWeapon& weapon) {
    if (weapon.shellType == shellType) isReloading = false;
}

void FireButtonBase::StartBlinking(Routine blinking) {
    StopBlinking();
    blinkingRoutine = RoutineHelper::Play(std::move(blinking));
}

void FireButtonBase::StopBlinking() {
    RoutineHelper::Stop(blinkingRoutine);
}

void FireButtonBase::ShowCountdown(const Ref<TextMesh>& lblTimer, GunShellInfo::ShellType weapon) {
    const auto vehicle = BattleController::MyVehicle();
    if (!vehicle) return;
    const Weapon& reloading = vehicle->GetWeapon(weapon);
    const bool ready = reloading.IsReady();
    lblTimer->object.Active(!ready);
    if (!ready) lblTimer->text = std::to_string(RoundToInt(reloading.ReloadRemainingSeconds()));
}
