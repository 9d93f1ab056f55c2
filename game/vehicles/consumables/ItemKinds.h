#pragma once

#include <algorithm>
#include <cmath>
#include <optional>
#include <string_view>

#include "game/vehicles/consumables/ATGWMissile.h"
#include "game/vehicles/consumables/ConsumableInfo.h"
#include "game/vehicles/consumables/GrenadeLauncher.h"
#include "game/vehicles/consumables/MachineGun.h"

// What the game knows about an item by its template. An item without a row is only shown, and only to players who are already there.
struct ItemKind {
    std::string_view templateName;
    ::SuperWeaponType superWeapon = ::SuperWeaponType::None;
    std::optional<GunShellInfo::ShellType> hitsAs;  // if none, it hurts nobody
    int mostHits = 1;                               // that other devices accept on one vehicle; a gun has one more for each `shotDelay`
    float shotDelay = INFINITY;                     // seconds; INFINITY for everything but guns
    bool isCachable = false;                        // players who join later must see it, too
};

inline constexpr ItemKind itemKinds[] = {
    {.templateName = "Landmine", .hitsAs = GunShellInfo::ShellType::Landmine, .isCachable = true},
    {.templateName = "Shield", .isCachable = true},
    {.templateName = ConsumableInfo::ATGW_TEMPLATE_NAME, .superWeapon = SuperWeaponType::ATGW, .hitsAs = ATGWMissile::SHELL_TYPE},
    {.templateName = ConsumableInfo::AGS_TEMPLATE_NAME,
     .superWeapon = SuperWeaponType::AGS,
     .hitsAs = GrenadeLauncher::SHELL_TYPE,
     .mostHits = GrenadeLauncher::MOST_GRENADES},
    {.templateName = ConsumableInfo::MACHINEGUN_TEMPLATE_NAME,
     .superWeapon = SuperWeaponType::MachineGun,
     .hitsAs = MachineGun::SHELL_TYPE,
     .shotDelay = MachineGun::LEAST_SHOT_DELAY}};

inline ItemKind ItemKindOf(std::string_view templateName) {
    const auto found = std::ranges::find(itemKinds, templateName, &ItemKind::templateName);
    return found == std::end(itemKinds) ? ItemKind{} : *found;
}
