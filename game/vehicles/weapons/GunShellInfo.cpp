#include "game/vehicles/weapons/GunShellInfo.h"

#include "game/battle/connection/GameManager.h"
#include "game/foundation/tools/Format.h"

GunShellInfo GunShellInfo::GetShellInfoForType(ShellType shellType) {
    const std::string prefix = GameManager::TemplateNamePrefix();
    switch (shellType) {
        case ShellType::IRCM:
            return {.type = ShellType::IRCM, .shellTemplateName = prefix + "Shell_IRCM", .shellRadius = 0.4f, .speed = 100};
        case ShellType::Missile_SACLOS:  // nobody reads this `type`: whoever fires it passes Missile_SACLOS to the shell
            return {ShellType::Missile_Med, "missile", prefix + "Shell_SACLOSMissile", 0.4f, 100};
        case ShellType::Missile_Med:
            return {ShellType::Missile_Med, "missile", prefix + "Shell_Missile", 0.4f, 100};
        default:  // the gun; consumables that shoot bring their own shells
            return {ShellType::Usual, "", prefix + "Shell_1", 0.2f, 350, /*continuousFire=*/true, /*isPrimary=*/true};
    }
}

std::string GunShellInfo::ToString() const {
    return Format("GunShellInfo: T = {0}, IN = {1}, ShPN = {2}, CF = {3}, ShR = {4},  S = {5}, iP = {6}", type, itemName, shellTemplateName,
                  continuousFire, shellRadius, speed, isPrimary);
}
