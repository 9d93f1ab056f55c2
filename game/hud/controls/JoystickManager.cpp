#include "game/hud/controls/JoystickManager.h"

#include "engine/data/SceneClass.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/link/profile/DeviceSettings.h"
#include "game/link/profile/ProfileInfo.h"
#include "game/vehicles/base/PlayerControls.h"

SCENE_CLASS(JoystickManager, Component, joysticks, ScreenJoystick, horizontalGyroQualifier, verticalGyroQualifier)

void JoystickManager::WhenWoken() {
    Instance = this;
    PlayerControls::tiltStrength = {horizontalGyroQualifier, verticalGyroQualifier};
    Dispatcher::Subscribe(EventId::DeadZoneObjectStateChanged, this, &JoystickManager::OnDeadZoneObjectStateChanged);
}

void JoystickManager::BeforeFirstFrame() {
    // Players who steer by tilting the device have no left stick.
    const bool tilts = ProfileInfo::controlOption == int(DeviceSettings::ControlOption::gyroscope);
    for (const auto& joystick : joysticks) {
        const bool isReplaced = tilts && joystick == joysticks[size_t(Joystics::left)];
        if (joystick && joystick->object.Active()) joystick->Visible(joystick->IsOn && !isReplaced);
    }
}

void JoystickManager::OnDeadZoneObjectStateChanged(const DeadZoneChange& change) {
    std::erase(deadZoneObjects, change.zone);
    if (change.isShown) deadZoneObjects.push_back(change.zone);
}

void JoystickManager::UpdateDeadZones() {
    if (!Instance || !Instance->ScreenJoystick) return;
    Instance->ScreenJoystick->ClearAreaExcepts();
    for (const auto& zone : Instance->deadZoneObjects)
        if (zone) Instance->ScreenJoystick->AddAreaExcepts(zone->GetDeadZone());
}
