#pragma once

#include "engine/sprites/ScrollBar.h"
#include "engine/sprites/ToggleButton.h"
#include "game/foundation/EventInfo.h"
#include "game/hud/FloatSpeedXYJoystick.h"

// The settings window of a battle, and what is set in it. Every closing stores the settings.
class BattleSettings : public Component {
public:
    static inline Ref<BattleSettings> Instance;
    static constexpr float SOUND_VOLUME_SCROLLER_MULTIPLIER = 2;  // the sliders go up to a volume of 0.5

    Ref<SceneObject> wrapper;  // the window
    Ref<ScrollBar> musicVolumeScrollbar, soundVolumeScrollbar;
    Ref<ScrollBar> camToTankDistanceScrollbar, turretRotationSensitivityScrollbar;  // may be missing
    Ref<ToggleButton> voiceDisabled, backwardInversion;
    Ref<ToggleButton> turretControlTypeCheckbox, autoAimingTypeCheckbox;  // may be missing

    static bool OnScreen() { return Instance && Instance->wrapper && Instance->wrapper->Active(); }
    static void SetActive(bool en);

    float MusicVolume = 0;
    float SoundVolume() const { return soundVolume; }
    void SoundVolume(float value);
    float TurretRotationSensitivity() const { return turretRotationSensitivity; }
    float CamToTankScrollValue() const { return camToTankScrollValue; }  // 0: near, 1: the vehicle's own distance
    FloatSpeedXYJoystick::TypeJoystick TurretControlType() const { return turretControlType; }

    // ---- What its controls do
    void OpenBattleSettings() { SetActive(!OnScreen()); }
    void OnSubmitClick() { SetActive(false); }
    void SetMusicVolume();
    void SetSoundVolume();
    void SetTurretRotationSensitivity();

    void WhenWoken() override;

private:
    void ApplyBattleSettings();
    void OnMainTankAppeared();
    void OnChangeCamToTankDistance();
    void CloseWhenVisible(EventId id, EventInfo* info);

    float soundVolume = 0, turretRotationSensitivity = 0.5f;
    float camToTankScrollValue = 1;
    float camToTankDefaultDistance = 0;
    FloatSpeedXYJoystick::TypeJoystick turretControlType{};
};
