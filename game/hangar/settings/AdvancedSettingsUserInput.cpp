#include "game/hangar/settings/AdvancedSettingsUserInput.h"

#include "engine/data/SceneClass.h"
#include "engine/device/Preferences.h"
#include "engine/input/InputMap.h"
#include "game/gui/pages/GUIPager.h"
#include "game/hangar/settings/InputSettingsSaveLoad.h"
#include "game/hangar/settings/UserRemapKeyboard.h"
#include "game/link/profile/ProfileOperations.h"

SCENE_CLASS(AdvancedSettingsUserInput, HangarPage, tabs, pages, panelKeyRemap, stored, TurretSensibility, MoveXSensibility,
            MoveYSensibility, MoveXDeadZone, MoveYDeadZone, typeTurret, OnTabChanged, SubmitForAdvancedInput, Cancel, ResetToDefault)

namespace {
// The turret's sensitivity, which the settings window in battle changes, too.
constexpr const char* turretRotationKey = "TurretRotationSensitivity";
constexpr float turretRotationDefault = 0.5f;
}

// Loads the player's own keys, but only after the battle tutorial, whose texts mention the default keys.
void AdvancedSettingsUserInput::Create() {
    if (InputMap::IsReady() && ProfileInfo::IsBattleTutorialCompleted()) panelKeyRemap->LoadAllMaps();
}

void AdvancedSettingsUserInput::Show() {
    const auto* page = GUIPager::ActivePage();
    SetTab(page ? page->WindowData.Value("SetTab", Tab::Touch) : Tab::Touch);
    ProfileChanged();  // restores sliders that were moved but not confirmed
}

void AdvancedSettingsUserInput::SetTab(Tab tab) {
    tabs->SelectedIndex(int(tab));
    OnTabChanged();
}

void AdvancedSettingsUserInput::OnTabChanged() {
    for (size_t i = 0; i < pages.size(); ++i) pages[i]->Active(int(i) == tabs->SelectedIndex());
}

void AdvancedSettingsUserInput::ProfileChanged() {
    if (TurretSensibility) TurretSensibility->Value(Preferences::GetFloat(turretRotationKey, turretRotationDefault));
    if (MoveXSensibility) MoveXSensibility->Value(stored->SensetivityX());
    if (MoveYSensibility) MoveYSensibility->Value(stored->SensetivityY());
    if (MoveXDeadZone) MoveXDeadZone->Value(stored->DeadZoneX());
    if (MoveYDeadZone) MoveYDeadZone->Value(stored->DeadZoneY());
    if (typeTurret) typeTurret->SelectedIndex(stored->TurretTypeIndex());
}

void AdvancedSettingsUserInput::SaveParams() {
    if (TurretSensibility) Preferences::SetFloat(turretRotationKey, TurretSensibility->Value());
    if (MoveXSensibility) stored->SensetivityX(MoveXSensibility->Value());
    if (MoveYSensibility) stored->SensetivityY(MoveYSensibility->Value());
    if (MoveXDeadZone) stored->DeadZoneX(MoveXDeadZone->Value());
    if (MoveYDeadZone) stored->DeadZoneY(MoveYDeadZone->Value());
    if (typeTurret) stored->TurretTypeIndex(typeTurret->SelectedIndex());
}

void AdvancedSettingsUserInput::SubmitForAdvancedInput() {
    SaveParams();
    panelKeyRemap->SaveAllMaps();
    GUIPager::Back();
}

void AdvancedSettingsUserInput::Cancel() {
    GUIPager::Back();
}

// Takes effect at once, without confirmation. Keys stay as they are: another button resets them.
void AdvancedSettingsUserInput::ResetToDefault() {
    Preferences::SetFloat(turretRotationKey, turretRotationDefault);
    stored->ResetToDefault();
    ProfileChanged();
}
