#include "game/hud/panels/BattleSettings.h"

#include "engine/data/SceneClass.h"
#include "engine/device/Device.h"
#include "engine/device/Preferences.h"
#include "game/battle/course/BattleController.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/hud/voice/VoiceSwitcher.h"
#include "game/link/profile/DeviceSettings.h"
#include "game/link/profile/ProfileInfo.h"
#include "game/options/Game.h"
#include "game/options/GameDataEditions.h"
#include "game/sound/MusicBox.h"
#include "game/vehicles/base/VehicleController.h"

SCENE_CLASS(BattleSettings, Component, wrapper, musicVolumeScrollbar, soundVolumeScrollbar, camToTankDistanceScrollbar,
            turretRotationSensitivityScrollbar, voiceDisabled, backwardInversion, turretControlTypeCheckbox, autoAimingTypeCheckbox,
            OpenBattleSettings, OnSubmitClick, SetMusicVolume, SetSoundVolume, SetTurretRotationSensitivity, OnChangeCamToTankDistance)

using TypeJoystick = FloatSpeedXYJoystick::TypeJoystick;

void BattleSettings::WhenWoken() {
    Instance = this;
    PlayerControls::settings = wrapper;
    wrapper->Active(false);
    LoadSettings();
    ShowSettings();
    if (voiceDisabled) OfferVoice();
    using enum EventId;
    // Any order will do, as long as it comes before BattleCamera::SwitchToMyVehicle: that view begins at the anchor that this moves.
    Dispatcher::Subscribe(MainTankAppeared, this, &BattleSettings::OnMainTankAppeared, Dispatcher::LATE_PRIORITY);
    Dispatcher::Subscribe(
        {OnStatTableChangeVisibility, MessageBoxChangeVisibility, OnNotifierChangeVisibility, OnBattleChatCommandsChangeVisibility}, this,
        &BattleSettings::CloseFor);
}

void BattleSettings::SetActive(bool en) {
    if (!Instance) return;
    if (OnScreen() && !en) Instance->ApplyBattleSettings();
    Instance->wrapper->Active(en);
    Dispatcher::Send(EventId::OnBattleSettingsChangeVisibility, EventInfo_B(en));
}

// Something else needs the screen. For the table and for messages, OnBattleSettingsChangeVisibility is sent even if this window is already
// closed, which does no harm.
void BattleSettings::CloseFor(EventId id, EventInfo* info) {
    const auto* shown = info->As<EventInfo_B>();
    const bool coversAll = id == EventId::OnStatTableChangeVisibility || id == EventId::MessageBoxChangeVisibility;
    if (shown && shown->bool1 && (coversAll || OnScreen())) SetActive(false);
}

void BattleSettings::SetMusicVolume(Ref<ScrollBar> slider) {
    DeviceSettings::MusicVolume(slider->Value() / SOUND_VOLUME_SCROLLER_MULTIPLIER);
}

void BattleSettings::SetSoundVolume(Ref<ScrollBar> slider) {
    DeviceSettings::SoundVolume(slider->Value() / SOUND_VOLUME_SCROLLER_MULTIPLIER);
}

void BattleSettings::OnMainTankAppeared() {
    const auto own = BattleController::MyVehicle();
    if (!camToTankDistanceScrollbar || !own || own == vehicle || !own->cameraEndPoint) return;
    vehicle = own;
    const Pose turret = own->Turret() ? own->Turret()->World() : own->object.World();
    camToTankDefaultDistance = std::abs(turret.PointInside(own->ForCam()->Position()).z);
    OnChangeCamToTankDistance(camToTankDistanceScrollbar);
}

void BattleSettings::OnChangeCamToTankDistance(Ref<ScrollBar> slider) {
    camToTankScrollValue = slider->Value();
    if (!vehicle) return;
    const Vec3 back = vehicle->CameraTranslationAxis * (camToTankDefaultDistance * camToTankScrollValue);
    vehicle->ForCam()->pose.position = vehicle->cameraEndPoint->pose.position - back;
}

void BattleSettings::LoadSettings() {
    DeviceSettings::LoadVolumes();
    PlayerControls::turretRotationSensitivity = Preferences::GetFloat("TurretRotationSensitivity", 0.5f);
    camToTankScrollValue = Preferences::GetFloat("CamToTankScrollValue", 1);
    constexpr int lastType = int(TypeJoystick::floatingY);
    turretControlType = static_cast<TypeJoystick>(std::clamp(Preferences::GetInt("TurretControlType"), 0, lastType));
}

void BattleSettings::ShowSettings() {
    const auto show = [](const Ref<ScrollBar>& slider, float value) {
        if (slider) slider->Value(value);
    };
    // Setting a slider also sets the volume, and the hangar's sliders go higher than these. So both volumes are restored, and stay as they
    // were until the player moves a slider here.
    const float music = DeviceSettings::MusicVolume(), sound = DeviceSettings::SoundVolume();
    show(musicVolumeScrollbar, music * SOUND_VOLUME_SCROLLER_MULTIPLIER);
    show(soundVolumeScrollbar, sound * SOUND_VOLUME_SCROLLER_MULTIPLIER);
    DeviceSettings::MusicVolume(music);
    DeviceSettings::SoundVolume(sound);
    show(turretRotationSensitivityScrollbar, TurretRotationSensitivity());
    show(camToTankDistanceScrollbar, camToTankScrollValue);

    const auto tick = [](const Ref<ToggleButton>& toggle, bool on) {
        if (toggle) toggle->IsOn(on);
    };
    tick(voiceDisabled, ProfileInfo::isVoiceDisabled);
    tick(backwardInversion, ProfileInfo::isInvert);
    tick(turretControlTypeCheckbox, turretControlType == TypeJoystick::speed);
    tick(autoAimingTypeCheckbox, ProfileInfo::autoAimingType != 0);
    const bool helpsWithAiming = Device::TouchControls() && GameData::IsGame(Game::Nortage);
    if (autoAimingTypeCheckbox) autoAimingTypeCheckbox->object.Active(helpsWithAiming);
}

// The voice is offered only in languages that have recordings. In the others the checkbox below moves up into the gap.
Task<> BattleSettings::OfferVoice() {
    const bool available = co_await VoiceSwitcher::AvailabilityChecking();
    if (!Alive()) co_return;
    voiceDisabled->object.Active(available);
    if (!available && autoAimingTypeCheckbox) autoAimingTypeCheckbox->object.pose.position = voiceDisabled->object.pose.position;
}

void BattleSettings::ApplyBattleSettings() {
    // 1. Settings that belong to this device.
    DeviceSettings::StoreVolumes();
    Preferences::SetFloat("TurretRotationSensitivity", TurretRotationSensitivity());
    Preferences::SetFloat("CamToTankScrollValue", camToTankScrollValue);
    if (turretControlTypeCheckbox) {
        const bool bySpeed = turretControlTypeCheckbox->IsOn();  // the hangar offers more types, which stay unless this checkbox is changed
        if (bySpeed != (turretControlType == TypeJoystick::speed))
            turretControlType = bySpeed ? TypeJoystick::speed : TypeJoystick::floatingX;
        Preferences::SetInt("TurretControlType", int(turretControlType));
    }
    Preferences::Flush();

    // 2. Settings that belong to the player.
    if (autoAimingTypeCheckbox) ProfileInfo::autoAimingType = autoAimingTypeCheckbox->IsOn();
    if (backwardInversion) ProfileInfo::isInvert = backwardInversion->IsOn();
    if (voiceDisabled && voiceDisabled->object.Active()) ProfileInfo::isVoiceDisabled = voiceDisabled->IsOn();
    Dispatcher::Send(EventId::BattleSettingsSubmited);
}
