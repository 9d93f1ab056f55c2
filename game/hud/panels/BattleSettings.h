#pragma once

#include "engine/objects/SceneObject.h"
#include "engine/widgets/ScrollBar.h"
#include "engine/widgets/ToggleButton.h"
#include "game/foundation/events/EventInfo.h"
#include "game/hud/controls/FloatSpeedXYJoystick.h"
#include "game/vehicles/base/PlayerControls.h"

class VehicleController;

// The settings window in battle, and the values that are set in it. Closing it always stores them.
class BattleSettings : public Component {
public:
    static inline Ref<BattleSettings> Instance;
    static constexpr float SOUND_VOLUME_SCROLLER_MULTIPLIER = 2;  // the sliders go up to a volume of 0.5

    Ref<SceneObject> wrapper;  // the window
    Ref<ScrollBar> musicVolumeScrollbar, soundVolumeScrollbar;
    Ref<ScrollBar> camToTankDistanceScrollbar, turretRotationSensitivityScrollbar;  // may be missing, like all toggles
    Ref<ToggleButton> voiceDisabled, backwardInversion, turretControlTypeCheckbox, autoAimingTypeCheckbox;

    static bool OnScreen() { return Instance && Instance->wrapper->Active(); }
    static void SetActive(bool en);

    static float TurretRotationSensitivity() { return PlayerControls::turretRotationSensitivity; }
    float CamToTankScrollValue() const { return camToTankScrollValue; }  // 0: near, 1: the vehicle's default distance
    FloatSpeedXYJoystick::TypeJoystick TurretControlType() const { return turretControlType; }

    // ---- What its controls do
    void OpenBattleSettings() { SetActive(!OnScreen()); }  // or closes the window
    void OnSubmitClick() { SetActive(false); }
    void SetMusicVolume(Ref<ScrollBar> slider);
    void SetSoundVolume(Ref<ScrollBar> slider);
    void SetTurretRotationSensitivity(Ref<ScrollBar> slider) { PlayerControls::turretRotationSensitivity = slider->Value(); }
    void OnChangeCamToTankDistance(Ref<ScrollBar> slider);

    void WhenWoken() override;

private:
    void OnMainTankAppeared();
    void LoadSettings();
    void ShowSettings();
    Task<> OfferVoice();
    void ApplyBattleSettings();
    void CloseFor(EventId id, EventInfo* info);

    float camToTankScrollValue = 0;
    FloatSpeedXYJoystick::TypeJoystick turretControlType{};
    Ref<VehicleController> vehicle;      // whose camera anchor the slider moves
    float camToTankDefaultDistance = 0;  // metres from the turret back to that anchor at first
};
