#pragma once

#include "engine/input/CustomController.h"
#include "engine/sprites/BaseSprite.h"
#include "engine/widgets/ClickableItem.h"
#include "game/battle/course/BattleEvents.h"
#include "game/vehicles/weapons/GunShellInfo.h"

class TextMesh;

// An on-screen button that fires one kind of projectile. While a finger rests on it, it holds down the touch controller's button with the
// number of that projectile. Most editions have a version of their own.
class FireButtonBase : public Component {
public:
    Ref<ClickableItem> fireButton;
    Ref<BaseSprite> sprFireButton;
    GunShellInfo::ShellType shellType{};
    float areaScalingQualifier = 0.07f;  // spare: nothing reads it

    bool IsReloading() const;  // the weapon of the player's vehicle

    void WhenWoken() override;
    void WhenEnabled() override;
    void WhenDisabled() override;
    void WhenDestroyed() override { StopBlinking(); }

    // Spare: nothing calls these.
    void IsReloading(bool value) { isReloading = value; }
    virtual void SimulateReloading() { isReloading = true; }  // shows it until the weapon has reloaded
    void SimulateClick() { FireButton_Down(); }

protected:
    virtual void FireButton_Down() = 0;
    virtual void FireButton_Up() = 0;
    virtual void OnReloaded(const AboutWeapon& weapon);  // called for every weapon of the player's vehicle

    // For buttons that blink. They go on blinking while they are hidden; starting again replaces the earlier blinking.
    void StartBlinking(Routine blinking);
    void StopBlinking();
    // Shows the seconds until this weapon of the player's vehicle is ready, and hides the label once it is.
    static void ShowCountdown(const Ref<TextMesh>& lblTimer, GunShellInfo::ShellType weapon);

private:
    void InputMap_InputSourceUpdateEvent();
    void Press(bool pressed);

    bool isReloading = false;
    Ref<CustomController> touchController;
    Routine blinkingRoutine;
};
