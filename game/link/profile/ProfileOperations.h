#pragma once

#include <optional>
#include <string>

#include "game/link/profile/Price.h"
#include "game/link/profile/ProfileInfo.h"

struct VehicleInfo;
template <class T>
class Ref;

namespace GameData {
std::string HangarSceneName();  // VIPs have a hangar of their own
}

// Setters with side effects, and values that depend on several fields. Events about a change are sent before the call returns.
namespace ProfileInfo {
// Money.
inline int Gold() {
    return gold;
}
inline int Silver() {
    return silver;
}
int GetMoneyValue(PriceCurrency currency);
bool CanBuy(const std::optional<Price>& price);
// Only for money found or spent in a battle, which the game server learns of a little later. Everything else waits for its answer.
bool ReplenishBalance(const Price& price);  // false in the battle tutorial
bool WriteoffBalance(const Price& price);   // false if there isn't enough

// Experience and level.
inline int Experience() {
    return experience;
}
void Experience(int value);
inline int Level() {
    return level;
}
inline int PrevExperience() {
    return prevExperience;
}
inline int NextExperience() {
    return nextExperience;
}
void CalcLevel();
int LevelForExperience(int experience);
int ExperienceForLevel(int level);

// Fuel, in cans.
inline double Fuel() {
    return fuel;
}
void Fuel(double value);
inline int MaxFuel() {
    return maxFuel;
}
void MaxFuel(int value);
bool HasRoomForExtraCans();  // through VIP status, or permanently through one vehicle
inline bool IsFullTank() {
    return fuel >= maxFuel;
}
inline int GoldForFullFuelTank() {
    return goldForFullFuelTank;
}

// VIP.
inline bool IsPlayerVIP() {
    return isPlayerVIP;
}
void IsPlayerVIP(bool value);
inline int VIPExpirationDate() {
    return vipExpirationDate;
}
void VIPExpirationDate(int unixSecond);
inline float VipExpRate() {
    return vipExpRate;
}
inline float VipSilverRate() {
    return vipSilverRate;
}

// The vehicle installed for battle.
inline int InstalledVehicle() {
    return currentVehicle;
}
void InstalledVehicle(int id);
Shared<VehicleUpgrades> InstalledVehicleUpgrades();  // none if it isn't owned
Shared<VehicleInfo> InstalledVehicleInfo();
bool IsWaitingForModuleForInstalledVehicle();
bool IsOwnFreeVehicle();  // the player owns the one that comes with a pack of gold
// A newcomer has fought fewer battles than this, and drives this vehicle.
inline constexpr int NEWBIE_BATTLES_AMOUNT = 5, NEWBIE_VEHICLE_ID = 1;
bool HasFoughtLittle();
bool IsNewbie();
void RemoveExpiredBodykits();

// Who the player is.
inline const std::string& PlayerName() {
    return playerName;
}
void PlayerName(const std::string& value);
inline const std::string& PlayerEmail() {
    return playerEmail;
}
inline const std::string& CountryCode() {
    return countryCode;
}
void CountryCode(const std::string& value);  // only the first one counts
std::string FlagSprite();
PlayerPrivileges PlayerPrivilege();
void SetPlayerPrivilege(int value);
const std::optional<Tanks::Models::Clan>& Clan();
void Clan(const std::optional<Tanks::Models::Clan>& value);
bool WasInBattle();  // whether the player has ever been in a battle; spare: nothing asks
void WasInBattle(bool value);

// Tutorials: how many of them are done, counted up to the first that isn't.
int TutorialIndex();
inline int RecentlyFinishedTutorialIndex() {
    return TutorialIndex() - 1;
}
inline bool IsBattleTutorial() {  // the opposite of IsBattleTutorialCompleted
    return TutorialIndex() == 0;
}
bool IsBattleTutorialCompleted();

bool HaveConsumable(int id);

// Spare: nothing calls these.
bool IsEnterNickTutorialCompleted();
}
