#include "game/hud/settings/AdvancedSettingsUserInput.h"

#include "engine/data/SceneClass.h"
#include "engine/device/Preferences.h"
#include "engine/input/InputMap.h"
#include "game/gui/pages/GUIPager.h"
#include "game/hud/settings/UserRemapKeyboard.h"
#include "game/link/profile/ProfileOperations.h"

SCENE_CLASS(AdvancedSettingsUserInput, HangarPage, tabs, pages, panelKeyRemap, TurretSensibility, MoveXSensibility, MoveYSensibility,
            MoveXDeadZone, MoveYDeadZone, typeTurret, OnTabChanged, SubmitForAdvancedInput, Cancel, ResetToDefault)

using Stored = InputSettingsSaveLoad;

const AdvancedSettingsUserInput::Slider AdvancedSettingsUserInput::sliders[] = {
    {&AdvancedSettingsUserInput::TurretSensibility, {"TurretRotationSensitivity", 0.5f}},
    {&AdvancedSettingsUserInput::MoveXSensibility, Stored::sensetivityX},
    {&AdvancedSettingsUserInput::MoveYSensibility, Stored::sensetivityY},
    {&AdvancedSettingsUserInput::MoveXDeadZone, Stored::deadZoneX},
    {&AdvancedSettingsUserInput::MoveYDeadZone, Stored::deadZoneY},
};

// The lessons speak of the standard keys.
void AdvancedSettingsUserInput::Create() {
    if (InputMap::IsReady() && ProfileInfo::IsBattleTutorialCompleted()) panelKeyRemap->LoadAllMaps();
}

void AdvancedSettingsUserInput::Show() {
    const auto* page = GUIPager::ActivePage();
    SetTab(page ? page->WindowData.Value("SetTab", Tab::Touch) : Tab::Touch);
    ProfileChanged();  // sliders that were moved and not confirmed go back
}

void AdvancedSettingsUserInput::SetTab(Tab tab) {
    tabs->SelectedIndex(static_cast<int>(tab));
    OnTabChanged();
}

void AdvancedSettingsUserInput::OnTabChanged() {
    for (size_t i = 0; i < pages.size(); ++i) pages[i]->Active(static_cast<int>(i) == tabs->SelectedIndex());
}

void AdvancedSettingsUserInput::ProfileChanged() {
    for (const auto& [control, setting] : sliders)
        if (this->*control) (this->*control)->Value(Preferences::GetFloat(setting.key, setting.standard));
    if (typeTurret) typeTurret->SelectedIndex(Preferences::GetInt(Stored::turretTypeKey, Stored::TurretTypeIndexDefault));
}

void AdvancedSettingsUserInput::SaveParams() {
    for (const auto& [control, setting] : sliders)
        if (this->*control) Preferences::SetFloat(setting.key, (this->*control)->Value());
    if (typeTurret) Preferences::SetInt(Stored::turretTypeKey, typeTurret->SelectedIndex());
}

void AdvancedSettingsUserInput::SubmitForAdvancedInput() {
    SaveParams();
    GUIPager::Back();
}

void AdvancedSettingsUserInput::Cancel() {
    Create();
    GUIPager::Back();
}

void AdvancedSettingsUserInput::ResetToDefault() {
    for (const auto& [control, setting] : sliders) Preferences::SetFloat(setting.key, setting.standard);
    Preferences::SetInt(Stored::turretTypeKey, Stored::TurretTypeIndexDefault);
    ProfileChanged();
}
