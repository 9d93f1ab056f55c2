#pragma once

#include "engine/objects/Component.h"

// How the controls on the screen answer, as this device stores it. What is set is stored at once.
class InputSettingsSaveLoad : public Component {
public:
    struct Setting {
        const char* key;
        float standard;
    };
    static constexpr const char* turretTypeKey = "TurretControlType";
    static constexpr int TurretTypeIndexDefault = 0;
    static constexpr float TurretSensibilityDefault = 0.5f, SensetivityXDefault = 0.5f, SensitivityYDefault = 0.5f;
    static constexpr float DeadZoneXDefault = 0.07f, DeadZoneYDefault = 0.3f;
    static constexpr Setting turretSensibility{"TurretSensibility", TurretSensibilityDefault};
    static constexpr Setting sensetivityX{"MoveJXSensibility", SensetivityXDefault}, sensetivityY{"MoveJYSensibility", SensitivityYDefault};
    static constexpr Setting deadZoneX{"MoveJDeadZoneX", DeadZoneXDefault}, deadZoneY{"MoveJDeadZoneY", DeadZoneYDefault};

    int TurretTypeIndex() const;
    void TurretTypeIndex(int value);
    float TurretSensibility() const { return Load(turretSensibility); }
    void TurretSensibility(float value) { Store(turretSensibility, value); }
    float SensetivityX() const { return Load(sensetivityX); }
    void SensetivityX(float value) { Store(sensetivityX, value); }
    float SensetivityY() const { return Load(sensetivityY); }
    void SensetivityY(float value) { Store(sensetivityY, value); }
    float DeadZoneX() const { return Load(deadZoneX); }
    void DeadZoneX(float value) { Store(deadZoneX, value); }
    float DeadZoneY() const { return Load(deadZoneY); }
    void DeadZoneY(float value) { Store(deadZoneY, value); }

    void ResetToDefault();

private:
    static float Load(Setting setting);
    static void Store(Setting setting, float value);
};
