#pragma once

#include "engine/objects/Component.h"

// How the on-screen controls respond, as stored on this device. Read on waking; each change is stored at once.
class InputSettingsSaveLoad : public Component {
public:
    static constexpr int TurretTypeIndexDefault = 0;
    static constexpr float TurretSensibilityDefault = 0.5f, SensetivityXDefault = 0.5f, SensitivityYDefault = 0.5f;
    static constexpr float DeadZoneXDefault = 0.07f, DeadZoneYDefault = 0.3f;

    // For the turret's joystick: a FloatSpeedXYJoystick::TypeJoystick.
    int TurretTypeIndex() const { return _turretTypeIndex; }
    void TurretTypeIndex(int value);
    float TurretSensibility() const { return _turretSensibility; }  // spare: the turret uses that of BattleSettings
    void TurretSensibility(float value);
    // For the joystick that drives. A dead zone is the fraction of its deflection that has no effect.
    float SensetivityX() const { return _sensetivityX; }
    void SensetivityX(float value);
    float SensetivityY() const { return _sensetivityY; }
    void SensetivityY(float value);
    float DeadZoneX() const { return _deadZoneX; }
    void DeadZoneX(float value);
    float DeadZoneY() const { return _deadZoneY; }
    void DeadZoneY(float value);

    void WhenWoken() override;
    void ResetToDefault();

private:
    int _turretTypeIndex = 0;
    float _turretSensibility = 0, _sensetivityX = 0, _sensetivityY = 0, _deadZoneX = 0, _deadZoneY = 0;
};
