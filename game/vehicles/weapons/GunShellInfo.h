#pragma once

#include <string>

#include "engine/data/Enum.h"

// The projectile that a weapon fires.
struct GunShellInfo {
    // Every shot, hit and kill is told with it, as its number.
    INNER_ENUM(ShellType, Usual, Missile_Med, Missile_SACLOS, IRCM, Landmine, Missile_ATGW, Grenade_AGS, MachineGun)

    ShellType type = ShellType::Usual;
    std::string itemName;           // "missile" for missiles
    std::string shellTemplateName;  // in the bundle "shells"
    float shellRadius = 0;          // metres
    float speed = 0;                // metres a second
    bool continuousFire = false;
    bool isPrimary = false;

    std::string ToString() const;

    static GunShellInfo UsualShell() { return GetShellInfoForType(ShellType::Usual); }
    static GunShellInfo GetShellInfoForType(ShellType shellType);
};
