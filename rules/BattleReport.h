#pragma once

#include <map>
#include <string>

#include "engine/base/Enum.h"

// What a game reports of its player's battle. The game server, quests.json and players' profiles know all of it by name, so no name here
// may change.

// The paths of the events.
namespace BattlePath {
inline constexpr const char* begin = "/battle/begin";
inline constexpr const char* kill = "/battle/kill";
inline constexpr const char* death = "/battle/death";
inline constexpr const char* useConsumable = "/battle/useConsumable";
inline constexpr const char* buyBonus = "/battle/buyBonus";
inline constexpr const char* buyProlongation = "/battle/buyProlongation";
inline constexpr const char* buyHastenRespawn = "/battle/buyHastenRespawn";
inline constexpr const char* takeItem = "/battle/takeItem";
inline constexpr const char* end = "/battle/end";
}

// The weapons that are counted separately: the vehicle's own gun, guided missiles, and the super weapons.
enum class CountedWeapon { Gun, SACLOS, ATGW, AGS, MachineGun };
#define OF_EACH_WEAPON(counter) counter, counter##_SACLOS, counter##_ATGW, counter##_AGS, counter##_MachineGun
inline constexpr CountedWeapon countedWeapons[] = {CountedWeapon::Gun, CountedWeapon::SACLOS, CountedWeapon::ATGW, CountedWeapon::AGS,
                                                   CountedWeapon::MachineGun};

// What the game counts in a battle. Those up to Mileage are reported with each event. Three others are 1 or 0. ProperEndBattle: the
// player stayed until the end. PhotonDisconnect: the connection broke, and the battle hasn't ended normally since. ConnectionFailed: the
// player couldn't get into the battle, or back into it. Nothing reads RoomLevel, MyPlayerId and TanksInRoomQuantity.
ENUM(BattleCounter, OF_EACH_WEAPON(Shoots), OF_EACH_WEAPON(Hits), OF_EACH_WEAPON(TakenHits), OF_EACH_WEAPON(GivenDamage),
     OF_EACH_WEAPON(TakenDamage), Shoots_IRCM, EarnedGold, Mileage,

     EarnedSilver, EarnedExperience, EarnedFuel, EarnedReloadSpeedBoosters, EarnedMoveSpeedBoosters, EarnedAttackBoosters, EarnedMines,
     EarnedHeals, EarnedMissiles, Frags, Deaths, MaxKillsInARowPerBattle, PlayedTime, OF_EACH_WEAPON(Accuracy), RoomLevel, MyPlayerId,
     ProperEndBattle, PhotonDisconnect, ConnectionFailed, TanksInRoomQuantity)

// The same counter of another weapon: Hits_SACLOS for Hits.
constexpr BattleCounter OfWeapon(BattleCounter ofTheGun, CountedWeapon weapon) {
    return BattleCounter(int(ofTheGun) + int(weapon));
}

// The reported counters, and their names in the events.
const std::map<BattleCounter, std::string>& ReportedCounters();
