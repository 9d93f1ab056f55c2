#include "game/hangar/settings/InputSettingsSaveLoad.h"

#include "engine/data/SceneClass.h"
#include "engine/device/Preferences.h"

SCENE_CLASS(InputSettingsSaveLoad, Component, ResetToDefault)

namespace {
constexpr const char* turretTypeKey = "TurretControlType";
constexpr const char* turretSensibilityKey = "TurretSensibility";
constexpr const char* sensitivityXKey = "MoveJXSensibility";
constexpr const char* sensitivityYKey = "MoveJYSensibility";
constexpr const char* deadZoneXKey = "MoveJDeadZoneX";
constexpr const char* deadZoneYKey = "MoveJDeadZoneY";
}

void InputSettingsSaveLoad::WhenWoken() {
    _turretTypeIndex = Preferences::GetInt(turretTypeKey, TurretTypeIndexDefault);
    _turretSensibility = Preferences::GetFloat(turretSensibilityKey, TurretSensibilityDefault);
    _sensetivityX = Preferences::GetFloat(sensitivityXKey, SensetivityXDefault);
    _sensetivityY = Preferences::GetFloat(sensitivityYKey, SensitivityYDefault);
    _deadZoneX = Preferences::GetFloat(deadZoneXKey, DeadZoneXDefault);
    _deadZoneY = Preferences::GetFloat(deadZoneYKey, DeadZoneYDefault);
}

void InputSettingsSaveLoad::TurretTypeIndex(int value) {
    Preferences::SetInt(turretTypeKey, value);
    _turretTypeIndex = value;
}

void InputSettingsSaveLoad::TurretSensibility(float value) {
    Preferences::SetFloat(turretSensibilityKey, value);
    _turretSensibility = value;
}

void InputSettingsSaveLoad::SensetivityX(float value) {
    Preferences::SetFloat(sensitivityXKey, value);
    _sensetivityX = value;
}

void InputSettingsSaveLoad::SensetivityY(float value) {
    Preferences::SetFloat(sensitivityYKey, value);
    _sensetivityY = value;
}

void InputSettingsSaveLoad::DeadZoneX(float value) {
    Preferences::SetFloat(deadZoneXKey, value);
    _deadZoneX = value;
}

void InputSettingsSaveLoad::DeadZoneY(float value) {
    Preferences::SetFloat(deadZoneYKey, value);
    _deadZoneY = value;
}

void InputSettingsSaveLoad::ResetToDefault() {
    TurretTypeIndex(TurretTypeIndexDefault);
    TurretSensibility(TurretSensibilityDefault);
    SensetivityX(SensetivityXDefault);
    SensetivityY(SensitivityYDefault);
    DeadZoneX(DeadZoneXDefault);
    DeadZoneY(DeadZoneYDefault);
}
