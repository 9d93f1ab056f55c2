#pragma once

#include <optional>

#include "game/link/profile/Price.h"

class JsonPrefs;

// What the game server configures about players: fuel, beginners, names. A missing price becomes none.
namespace GameData {
inline int refuellingTime = 60;            // seconds per can; 0: no fuel comes by itself
inline int playerSandboxLevel = 6;         // up to this level, players are beginners and only meet beginners
inline bool isFreeSandboxRespawn = false;  // for beginners, an earlier respawn costs nothing
inline bool countryFlagsIsOn = true;
inline std::optional<ProfileInfo::Price> changeNickPrice = ProfileInfo::Price::Gold(10);

// These can't be configured. The first two limit how many consumables and super weapons a player takes into battle.
inline constexpr int consumablesInventoryCapacity = 3, consumablesSuperWeaponInventoryCapacity = 1;
inline constexpr int accountManagementMinLevel = 4;  // from this level on, players can use their account's web pages and join clans

void ReadProfileOptions(const JsonPrefs& options);
}
