#pragma once

#include "game/hud/controls/FireButtonBase.h"

// Fires a helicopter's machine gun. While the guided missile is loaded and has a target, the same button also launches it, and flashes with
// its icon. It also counts down until the next missile is loaded.
class FireButtonMKN : public FireButtonBase {
public:
    static constexpr float BLINKING_FREQUENCY = 0.1f;  // seconds of each phase

    Ref<TextMesh> lblTimer;
    Ref<BaseSprite> sprMachineGunIcon, sprMissileIcon, sprBg;
    Colour normalColor, inactiveColor, alertColor;

    void WhenWoken() override;
    void EachFrame() override { ShowCountdown(lblTimer, GunShellInfo::ShellType::Missile_SACLOS); }

protected:
    void FireButton_Down() override {}  // it looks the same while it is pressed
    void FireButton_Up() override {}

private:
    void OnSACLOSLaunchRequired(bool isRequired);
    void OnSecondaryWeaponUsed(const SecondaryShot& shot);
    void ShowMachineGun();
    void ShowIcon(const Ref<BaseSprite>& icon, Colour colour);
    Routine Blinking();
};
