#pragma once

#include "engine/widgets/ScrollBar.h"
#include "engine/widgets/ToggleButtonGroup.h"
#include "game/gui/pages/HangarPage.h"

class InputSettingsSaveLoad;
class UserRemapKeyboard;

// The hangar's page "AdvancedInputSettings": how the on-screen controls respond, and which key does what. The window data "SetTab" may name
// its first tab.
class AdvancedSettingsUserInput : public HangarPage {
public:
    INNER_ENUM(Tab, Touch, KeyRemap)

    Ref<ToggleButtonGroup> tabs;
    std::vector<Ref<SceneObject>> pages;  // one for each tab
    Ref<UserRemapKeyboard> panelKeyRemap;
    Ref<InputSettingsSaveLoad> stored;
    // Each of these may be missing.
    Ref<ScrollBar> TurretSensibility, MoveXSensibility, MoveYSensibility, MoveXDeadZone, MoveYDeadZone;
    Ref<ToggleButtonGroup> typeTurret;  // in the order of FloatSpeedXYJoystick::TypeJoystick

    void SetTab(Tab tab);
    void SaveParams();

    // ---- What its controls do
    void OnTabChanged();
    void SubmitForAdvancedInput();
    void Cancel();
    void ResetToDefault();

protected:
    void Create() override;
    void Show() override;
    void Hide() override { Create(); }  // restores keys that were changed but not saved, however the page is closed
    void ProfileChanged() override;
};
