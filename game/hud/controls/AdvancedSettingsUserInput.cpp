#include "game/hud/controls/AdvancedSettingsUserInput.h"

#include "engine/data/SceneClass.h"
#include "engine/device/Preferences.h"
#include "game/gui/pages/GUIPager.h"

SCENE_CLASS(AdvancedSettingsUserInput, HangarPage, TurretSensibility, MoveXSensibility, MoveYSensibility, MoveXDeadZone, MoveYDeadZone,
            typeTurret, SubmitForAdvancedInput, Cancel, ResetToDefault)

const AdvancedSettingsUserInput::Setting AdvancedSettingsUserInput::settings[] = {
    {&AdvancedSettingsUserInput::TurretSensibility, "TurretRotationSensitivity", 0.5f},
    {&AdvancedSettingsUserInput::MoveXSensibility, "MoveJXSensibility", 0.5f},
    {&AdvancedSettingsUserInput::MoveYSensibility, "MoveJYSensibility", 0.5f},
    {&AdvancedSettingsUserInput::MoveXDeadZone, "MoveJDeadZoneX", 0.07f},
    {&AdvancedSettingsUserInput::MoveYDeadZone, "MoveJDeadZoneY", 0.3f},
};
static constexpr const char* turretType = "TurretControlType";

void AdvancedSettingsUserInput::Show() {
    for (const auto& [slider, key, standard] : settings) (this->*slider)->Value(Preferences::GetFloat(key, standard));
    typeTurret->SelectedIndex(Preferences::GetInt(turretType));
}

void AdvancedSettingsUserInput::SubmitForAdvancedInput() {
    for (const auto& [slider, key, standard] : settings) Preferences::SetFloat(key, (this->*slider)->Value());
    Preferences::SetInt(turretType, typeTurret->SelectedIndex());
    GUIPager::Back();
}

void AdvancedSettingsUserInput::Cancel() {
    GUIPager::Back();
}

void AdvancedSettingsUserInput::ResetToDefault() {
    for (const auto& [slider, key, standard] : settings) Preferences::SetFloat(key, standard);
    Preferences::SetInt(turretType, 0);
    Show();
}
