#pragma once

#include "engine/sprites/ScrollBar.h"
#include "engine/sprites/ToggleButtonGroup.h"
#include "game/hangar/pages/HangarPage.h"

// The hangar's page "AdvancedInputSettings": how the controls on the screen answer. To choose keys is still to come.
class AdvancedSettingsUserInput : public HangarPage {
public:
    Ref<ScrollBar> TurretSensibility, MoveXSensibility, MoveYSensibility, MoveXDeadZone, MoveYDeadZone;
    Ref<ToggleButtonGroup> typeTurret;  // in the order of FloatSpeedXYJoystick::TypeJoystick

    void SubmitForAdvancedInput();
    void Cancel();
    void ResetToDefault();

protected:
    void Show() override;

private:
    struct Setting {
        Ref<ScrollBar> AdvancedSettingsUserInput::* slider;
        const char* key;
        float standard;
    };
    static const Setting settings[];
};
