#pragma once

#include <map>
#include <optional>
#include <string>
#include <vector>

#include "engine/base/Enum.h"
#include "engine/math/Vec.h"
#include "engine/objects/Shared.h"
#include "game/foundation/tools/OrderedMap.h"
#include "game/options/Json.h"
#include "game/social/networks/SocialAction.h"
#include "game/tutorial/Tutorials.h"
#include "rules/GameRules.h"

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

// The player's profile as this device knows it; the game server has the last word. These are the plain fields. What has
// consequences when it changes is in ProfileOperations.h, loading and saving in ProfileSaving.h.
namespace ProfileInfo {
ENUM(PlayerPrivileges, None, Moderator, Administrator)
ENUM(BravikOffersStates, Clicked, Installed)

// Shown until the game server's profile has come.
inline constexpr int START_SILVER = 5000, START_GOLD = 0, START_FUEL = GameRules::tank, START_MAX_FUEL = GameRules::tank;

// Level and money. Change them through ProfileOperations.h.
inline int level = 1;
inline int experience = 0, prevExperience = 0, nextExperience = 500;  // where the current level began, where the next begins
inline int silver = 0, gold = 0;
inline double fuel = 0;  // cans
inline int maxFuel = 0;
inline constexpr int goldForFullFuelTank = GameRules::priceOfFullTank;
inline int FuelRequired = 0;  // for the battle that is being entered

// Who the player is.
inline int profileId = 0;
extern std::string playerName, playerEmail;
extern std::string countryCode;
extern std::string fbUserId;
extern std::string appGUID;                             // this device, as the game server calls it
inline int playerPrivilege = 0;                         // of PlayerPrivileges
inline bool nickEntered = false, nickRejected = false;  // he has chosen a name, or declined to
inline bool fromSpecialCountry = false;                 // its players get teams of their own: MatchMaker
extern std::optional<Tanks::Models::Clan> clan;

// A newer version of the game, as the game server names it; empty: there is none.
extern std::string version, marketURL;
inline bool importantUpdate = false;  // nobody plays without it

// VIP. Its end is a Unix second.
inline bool isPlayerVIP = false;
inline int vipExpirationDate = 0;
inline float vipExpRate = 1.5f, vipSilverRate = 1.2f;
inline bool LastSessionVipStatus = false;  // isPlayerVIP when the profile was last saved
// He has bought as much as the present sale allows him.
inline bool IsGoldDiscountLimitReached = false, IsSilverDiscountLimitReached = false, IsVIPDiscountLimitReached = false;

// Vehicles. A vehicle is owned when it has upgrades here.
inline int currentVehicle = 0;  // the installed one's id
extern std::map<int, Shared<VehicleUpgrades>> vehicleUpgrades;
extern std::vector<int> doubleExpVehicles;
extern Shared<UserVehicle> InstalledUserVehicle;  // the same one, with its upgrades

// Inventories.
extern OrderedMap<int, ConsumableProfileData> consumableInventory;
extern std::vector<int> consumableInventoryPanelItems, superWeaponsInventoryPanelItems;  // by place; -1: empty
extern std::map<BankKits::Type, OrderedMap<std::string, Shared<BankKits::NewbieKit>>> bankKits;

// Days, rewards, offers.
inline int launchesCount = 0, daysInARow = 0;
inline double lastVisit = 0;                         // a stamp: seconds from 1971
inline double nextDayServerTime = 0;                 // Unix second
inline int dailyBonusDay = 0, dailyBonusMissed = 0;  // missed: so many of the last days' bonuses are lost to him
inline bool dailyBonusIsAvailable = false;
inline int lastLevelUpAward = 1;               // the highest level whose award he has had
inline bool goldKitAwardIsObtained = true;     // a gold kit pays each day: whether he has had today's
inline int goldKitAwardVal = 0;                // and how much gold that is
inline bool ratedForBonus = false;             // he has rated the game and had the award
inline bool isGameRated = false;               // he has rated it or declined to
inline bool isSocialActivated = false;         // he has linked a social network
inline bool isFuelForInviteAvailable = false;  // inviting a friend still brings fuel today
extern std::vector<SocialAction> socialActivity;
extern std::map<std::string, int> roulettParams;  // "attempts", "sector", "timeout"
extern OrderedMap<std::string, BravikOffersStates> bravikOffers;
extern std::map<Tutorials, bool> accomplishedTutorials;  // each has its entry
inline int unreadMessages = 0;

// Kept as the game server sent them, for those who read them whole.
extern Json weeklyAwardsDict, clanInfoDict, savedAchievements, notificationsList;
inline constexpr const char* notificationsJsonObjectName = "Notifications";

// Settings.
extern Vec3 initialAcceleration;     // how the device is held level
inline bool isInvert = false;        // he steers the other way while backing; of planes and spaceships, the stick is inverted
inline bool isSliderControl = true;  // the throttle is a slider, not a stick
inline bool isFireOnDoubleTap = false;
inline bool isHideMyFlag = false, isVoiceDisabled = false;
inline bool isPushForDailyBonus = false, isPushForUpgrade = false, isPushForFuel = false;
inline int avatarOption = 0, controlOption = 0;  // of AvatarOption and DeviceSettings::ControlOption
inline int autoAimingType = 1;                   // 0: off
inline int languageIndex = -1;
inline int lastMapId = -1;
inline bool isServerLogsEnabled = false;
inline bool EULA = false;  // he has accepted it

// Rewarded videos.
inline bool mustToShowBtnGetDoubleRewardOnAfterBattleScreen = false;
inline bool mustToShowBtnModuleDeliveryForAdsViewing = false;
inline int timeToShowBtnModuleDeliveryForAdsViewing = 0;  // remaining seconds
extern std::string adsPlatform;

// Stamp of the copy on which this device and the game server last agreed.
inline long long lastProfileSaveTimestamp = 0;
}
