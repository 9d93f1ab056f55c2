#pragma once

#include <map>
#include <optional>
#include <string>
#include <vector>

#include "engine/base/Enum.h"
#include "engine/math/Vec.h"
#include "engine/objects/Shared.h"
#include "game/foundation/tools/Json.h"
#include "game/foundation/tools/OrderedMap.h"
#include "rules/GameRules.h"
#include "rules/SocialAction.h"
#include "rules/Tutorials.h"

struct ConsumableProfileData;
struct UserVehicle;
struct VehicleUpgrades;
namespace BankKits {
enum class Type;
struct NewbieKit;
}
namespace Tanks::Models {
struct Clan;
}

// The player's profile as this device knows it; the game server's copy is authoritative. These are the plain fields. Setters with side
// effects are in ProfileOperations.h, loading and saving in ProfileSaving.h.
namespace ProfileInfo {
ENUM(PlayerPrivileges, None, Moderator, Administrator)
ENUM(BravikOffersStates, Clicked, Installed)

// Shown until the game server's profile arrives.
inline constexpr int START_SILVER = 5000, START_GOLD = 0, START_FUEL = GameRules::fuelCans, START_MAX_FUEL = GameRules::fuelCans;

// Level and money. Change them through ProfileOperations.h.
inline int level = 1;
inline int experience = 0, prevExperience = 0, nextExperience = 500;  // where the current level began, where the next begins
inline int silver = 0, gold = 0;
inline double fuel = 0;  // cans
inline int maxFuel = 0;
inline constexpr int goldForFullFuelTank = GameRules::priceOfRefill;
inline int FuelRequired = 0;  // for the battle that is being entered

// Who the player is.
inline int profileId = 0;
extern std::string playerName, playerEmail;
extern std::string countryCode;
extern std::string fbUserId;
extern std::string appGUID;                             // the game server's id for this device
inline int playerPrivilege = 0;                         // a value of PlayerPrivileges
inline bool nickEntered = false, nickRejected = false;  // the player has chosen a name, or declined to
inline bool fromSpecialCountry = false;                 // one of MatchMaker::specialCountries; spare: nothing reads it
extern std::optional<Tanks::Models::Clan> clan;

// A newer version of the game, as named by the game server; empty if there is none.
extern std::string version, marketURL;
inline bool importantUpdate = false;  // nobody can play without it

// VIP. The expiration date is in Unix seconds.
inline bool isPlayerVIP = false;
inline int vipExpirationDate = 0;
inline float vipExpRate = 1.5f, vipSilverRate = 1.2f;
inline bool LastSessionVipStatus = false;  // isPlayerVIP when the profile was last saved; spare: nothing depends on it
// The player has bought as much as the current sale allows.
inline bool IsGoldDiscountLimitReached = false, IsSilverDiscountLimitReached = false, IsVIPDiscountLimitReached = false;

// Vehicles. The player owns those that have upgrades here.
inline int currentVehicle = 0;  // the installed one's id
extern std::map<int, Shared<VehicleUpgrades>> vehicleUpgrades;
extern std::vector<int> doubleExpVehicles;        // ids of those whose next battle brings more experience, once a day
extern Shared<UserVehicle> InstalledUserVehicle;  // the installed vehicle with its upgrades

// Inventories.
extern OrderedMap<int, ConsumableProfileData> consumableInventory;
extern std::vector<int> consumableInventoryPanelItems, superWeaponsInventoryPanelItems;  // taken into battle, by slot; -1 means empty
extern std::map<BankKits::Type, OrderedMap<std::string, Shared<BankKits::NewbieKit>>> bankKits;

// Days, rewards, offers.
inline int launchesCount = 0, daysInARow = 0;
inline double lastVisit = 0;                         // a stamp: `fuel` includes what came by itself until then
inline double nextDayServerTime = 0;                 // when the game server's day ends, in Unix seconds
inline int dailyBonusDay = 0, dailyBonusMissed = 0;  // the cycle's day, from 1; each missed one costs one of the last prizes
inline bool dailyBonusIsAvailable = false;
inline int lastLevelUpAward = 1;                                  // the highest level whose award was taken
inline bool goldKitAwardIsObtained = true;                        // a gold kit pays every day; true once today's gold was taken
inline int goldKitAwardVal = 0;                                   // how much gold it pays each day
inline bool ratedForBonus = false;                                // the player has rated the game and got the award
inline bool isGameRated = false;                                  // the player has rated the game or declined to
inline bool isSocialActivated = false;                            // the player has linked a social network
inline bool isFuelForInviteAvailable = false;                     // inviting a friend still earns fuel today
extern std::vector<SocialAction> socialActivity;                  // done already, so not rewarded again
extern std::map<std::string, int> roulettParams;                  // the wheel of fortune's; WheelRecord.h explains them
extern OrderedMap<std::string, BravikOffersStates> bravikOffers;  // rewards for installing other games, by their ids
extern std::map<Tutorials, bool> accomplishedTutorials;           // has an entry for each tutorial
inline int unreadMessages = 0;

// Kept as the game server sent them, for code that reads them as a whole.
extern Json weeklyAwardsDict, clanInfoDict, savedAchievements, notificationsList;
inline constexpr const char* notificationsJsonObjectName = "Notifications";

// Settings.
extern Vec3 initialAcceleration;     // gravity as the device measures it in its neutral position, for steering by tilt
inline bool isInvert = false;        // steering is reversed while backing up; in planes and spaceships the stick is inverted
inline bool isSliderControl = true;  // the throttle is a slider, not a stick
inline bool isFireOnDoubleTap = false;
inline bool isHideMyFlag = false, isVoiceDisabled = false;
inline bool isPushForDailyBonus = false, isPushForUpgrade = false, isPushForFuel = false;  // notifications that the player wants
inline int avatarOption = 0, controlOption = 0;  // values of AvatarOption and DeviceSettings::ControlOption
inline int autoAimingType = 1;                   // 0: off, 1: on
inline int languageIndex = -1;                   // a value of Localizer::LocalizationLanguage; -1 until the profile arrives
inline int lastMapId = -1;                       // the map that was chosen last, a value of MapId; -1 or 0: none
inline bool isServerLogsEnabled = false;         // the game server has switched on Http::Manager's debug output
inline bool EULA = false;                        // the player has accepted it

// Rewarded videos. The game server may allow these two buttons; RewardedVideoController decides when they are shown.
inline bool mustToShowBtnGetDoubleRewardOnAfterBattleScreen = false;
inline bool mustToShowBtnModuleDeliveryForAdsViewing = false;
inline int timeToShowBtnModuleDeliveryForAdsViewing = 0;  // seconds: the second button appears once the delivery takes no longer than this
extern std::string adsPlatform;                           // whose videos: a ThirdPartyAdsService::parsingKey

// Stamp of the last copy on which this device and the game server agreed.
inline long long lastProfileSaveTimestamp = 0;
}
