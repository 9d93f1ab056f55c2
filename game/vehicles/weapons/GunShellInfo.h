#pragma once

#include <string>

#include "engine/base/Enum.h"

// The projectile that a weapon fires.
struct GunShellInfo {
    // Events tell other devices by this number what was fired, has hit or has killed.
    INNER_ENUM(ShellType, Usual, Missile_Med, Missile_SACLOS, IRCM, Landmine, Missile_ATGW, Grenade_AGS, MachineGun)

    ShellType type = ShellType::Usual;
    std::string itemName;           // "missile" for missiles; no shot uses one up
    std::string shellTemplateName;  // in the bundle "shells"
    float shellRadius = 0;          // metres
    float speed = 0;                // metres a second
    bool continuousFire = false;
    bool isPrimary = false;  // the gun's

    std::string ToString() const;

    static GunShellInfo UsualShell() { return GetShellInfoForType(ShellType::Usual); }
    static GunShellInfo GetShellInfoForType(ShellType shellType);
};
