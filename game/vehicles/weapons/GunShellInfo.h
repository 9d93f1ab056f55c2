#pragma once

#include <string>

#include "engine/base/Enum.h"

// The projectile that a weapon fires.
struct GunShellInfo {
    // Events send this number to other devices, to say what was fired, has hit or has killed. Usual is any vehicle's gun, Missile_Med the
    // rocket of Zentrik's cars.
    INNER_ENUM(ShellType, Usual, Missile_Med, Missile_SACLOS, IRCM, Landmine, Missile_ATGW, Grenade_AGS, MachineGun)

    ShellType type = ShellType::Usual;
    std::string itemName;           // "missile" for missiles; shots don't use it up
    std::string shellTemplateName;  // in the bundle "shells"
    float shellRadius = 0;          // metres; without effect, like `speed`: the shell's template decides
    float speed = 0;                // metres a second
    bool continuousFire = false;    // cars and whatever flies go on firing while the button is held
    bool isPrimary = false;         // the gun fires it

    std::string ToString() const;

    static GunShellInfo UsualShell() { return GetShellInfoForType(ShellType::Usual); }
    static GunShellInfo GetShellInfoForType(ShellType shellType);
};
