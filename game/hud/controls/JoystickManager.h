#pragma once

#include <vector>

#include "game/hud/controls/FloatSpeedXYJoystick.h"
#include "game/hud/controls/IDeadZone.h"
#include "game/hud/controls/JoystickController.h"

// The sticks of the battle screen, and the controls where touches don't turn the turret.
class JoystickManager : public Component {
public:
    INNER_ENUM(Joystics, left, right)

    static inline Ref<JoystickManager> Instance;

    std::vector<Ref<JoystickController>> joysticks;                // in the order of `Joystics`
    Ref<FloatSpeedXYJoystick> ScreenJoystick;                      // turns the turret, on the free part of the screen; may be missing
    float horizontalGyroQualifier = 0, verticalGyroQualifier = 0;  // factors for the tilt of the device

    static void UpdateDeadZones();  // tells ScreenJoystick where the controls are now; it asks for this at each touch

    void WhenWoken() override;
    void BeforeFirstFrame() override;

    // Spare: nothing calls these.
    float HorizontalGyroQualifier() const { return horizontalGyroQualifier; }
    float VerticalGyroQualifier() const { return verticalGyroQualifier; }

private:
    void OnDeadZoneObjectStateChanged(const DeadZoneChange& change);

    std::vector<Ref<IDeadZone>> deadZoneObjects;  // those that are shown, each once
};
