#include "game/hud/settings/InputSettingsSaveLoad.h"

#include "engine/data/SceneClass.h"
#include "engine/device/Preferences.h"

SCENE_CLASS(InputSettingsSaveLoad, Component, ResetToDefault)

int InputSettingsSaveLoad::TurretTypeIndex() const {
    return Preferences::GetInt(turretTypeKey, TurretTypeIndexDefault);
}

void InputSettingsSaveLoad::TurretTypeIndex(int value) {
    Preferences::SetInt(turretTypeKey, value);
}

float InputSettingsSaveLoad::Load(Setting setting) {
    return Preferences::GetFloat(setting.key, setting.standard);
}

void InputSettingsSaveLoad::Store(Setting setting, float value) {
    Preferences::SetFloat(setting.key, value);
}

void InputSettingsSaveLoad::ResetToDefault() {
    TurretTypeIndex(TurretTypeIndexDefault);
    for (const Setting setting : {turretSensibility, sensetivityX, sensetivityY, deadZoneX, deadZoneY}) Store(setting, setting.standard);
}
