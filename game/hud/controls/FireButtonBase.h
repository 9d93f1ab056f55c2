#pragma once

#include "engine/input/CustomController.h"
#include "engine/sprites/BaseSprite.h"
#include "engine/widgets/ClickableItem.h"
#include "game/battle/course/BattleEvents.h"
#include "game/vehicles/weapons/GunShellInfo.h"

class TextMesh;

// A button on the screen that fires one kind of projectile: while a finger rests on it, the touch controller's button with that kind's
// number is down. Each edition has its own looks.
class FireButtonBase : public Component {
public:
    Ref<ClickableItem> fireButton;
    Ref<BaseSprite> sprFireButton;
    GunShellInfo::ShellType shellType{};
    float areaScalingQualifier = 0.07f;  // spare: nothing reads it

    bool IsReloading() const { return isReloading; }
    void IsReloading(bool value) { isReloading = value; }
    virtual void SimulateReloading() { isReloading = true; }  // the own vehicle has fired

    void WhenWoken() override;
    void WhenEnabled() override;
    void WhenDisabled() override;
    void WhenDestroyed() override { StopBlinking(); }

    // Spare: nothing calls these.
    void SimulateClick() { FireButton_Down(); }

protected:
    virtual void FireButton_Down() = 0;
    virtual void FireButton_Up() = 0;
    virtual void OnReloaded(const AboutWeapon& weapon);  // told of any weapon of the own vehicle

    // For buttons that blink, and go on blinking while they are hidden. A new blinking ends the one before.
    void StartBlinking(Routine blinking);
    void StopBlinking();
    // The seconds until this weapon of the own vehicle is ready; the label is hidden when it is.
    static void ShowCountdown(const Ref<TextMesh>& lblTimer, GunShellInfo::ShellType weapon);

private:
    void InputMap_InputSourceUpdateEvent();
    void Press(bool pressed);

    bool isReloading = false;
    Ref<CustomController> touchController;
    Routine blinkingRoutine;
};
