#pragma once

#include <map>
#include <optional>
#include <string>
#include <vector>

#include "engine/objects/Shared.h"
#include "game/battle/connection/GameManagerConstants.h"
#include "game/foundation/tools/OrderedMap.h"
#include "game/options/Json.h"

namespace Bravik::Offers {
struct GameOffer;
}
namespace ProfileInfo {
struct Price;
}
class JsonPrefs;
struct BankOffer;
struct BravikProduct;
struct DailyBonusInfo;
struct RoulettItemInfo;
struct VIPOffer;

// What the game server configures, read once at the start. Options that it leaves out keep the values given here, but a missing price
// becomes none. Part of GameData.
struct GameDataOptions {
    // Battle. Times in seconds unless said otherwise, pings in milliseconds.
    static inline bool isFreeSandboxRespawn = false;  // up to `playerSandboxLevel`, an earlier respawn costs nothing
    static inline int maxPlayers = 10;
    static inline int respawnTime = 10;
    static inline int minPlayersForBattleStart = 1;
    static inline float maxInactivityTime = 60;
    static inline float battleDuration = 300;
    static inline int maxPing = 300, maxMasterPing = 300;
    static inline float pingDetectionPeriod = 8, pingDetectionInterval = 1;  // one sample each interval; the samples of a period decide
    static inline float battleRoomLifetime = 1;                              // minutes in which others may join
    static inline float prolongTimeAddition = 180;
    static inline float prolongTimeShow = 0;  // the offer to prolong appears when this much time is left
    static inline bool isProlongTimeEnabled = false;
    static inline float goldRushMinTime = 30;  // whoever takes the gold rush's pot has at least this long to defend it
    static inline bool isGoldRushEnabled = false;
    static inline int hastenPrice = 1;  // gold for an earlier respawn
    static inline float shellHitSyncInterval = 0.3f;
    static inline float critDamageRatio = GameManagerConstants::CRIT_DAMAGE_RATIO,
                        normDamageRatio = GameManagerConstants::NORM_DAMAGE_RATIO;
    static inline bool isReconnectEnabled = true;
    static inline float reconnectTimeout = 45;
    static inline bool isConsumableEnabled = true;
    static inline bool divideMobilePlayers = false;         // phones have battles of their own
    static inline float speedRatio = 0, odometerRatio = 0;  // 0: each kind of vehicle has its own
    static inline bool allowBackgroundConnection = false;

    static float BattleDuration() { return battleDuration; }
    static float BattleRoomLifetime() { return battleRoomLifetime; }
    static void BattleRoomLifetime(float minutes) { battleRoomLifetime = minutes; }
    static float ProlongTimeAddition() { return prolongTimeAddition; }
    static bool IsProlongTimeEnabled() { return isProlongTimeEnabled; }
    static void IsProlongTimeEnabled(bool on) { isProlongTimeEnabled = on; }
    static float ProlongTimeShow() { return prolongTimeShow; }
    static void ProlongTimeShow(float seconds) { prolongTimeShow = seconds; }
    static bool IsGoldRushEnabled() { return isGoldRushEnabled; }
    static void IsGoldRushEnabled(bool on) { isGoldRushEnabled = on; }
    static float GoldRushMinTime() { return goldRushMinTime; }
    static int MaxPing();  // `maxMasterPing` while this player is the master, otherwise `maxPing`
    static bool AllowBackgroundConnection() { return allowBackgroundConnection; }
    static void AllowBackgroundConnection(bool on) { allowBackgroundConnection = on; }

    // Bots.
    static inline bool isBotsEnabled = false;
    static inline float botLifetime = 300;
    static inline int minBotCount = 0, maxBotCount = 0;
    static inline int minBotEngageDelay = 0, maxBotEngageDelay = 0;  // seconds between the arrivals of two bots
    static inline int targetHumanChance = 0;                         // percent

    // Hangar and rewards.
    static inline int fuelForInvite = 10;
    static inline int refuellingTime = 60;  // seconds per can; 0: no fuel comes by itself
    static inline int hideScoresTillLevel = 15;
    static inline bool countryFlagsIsOn = true;
    static inline int playerSandboxLevel = 6;  // up to this level, players are beginners and only meet beginners
    static inline int levelUpAwardCoefficientSilver = 500;
    static inline float levelUpAwardCoefficientGold = 1;
    static inline bool isAwardForRateGameEnabled = false;
    static std::optional<ProfileInfo::Price> awardForRateGame;
    static inline bool isBonusForSocialActivityEnabled = false;
    // Rewards for joining the game's group in a network and for linking an account, and the price of a new name.
    static std::optional<ProfileInfo::Price> awardForSocialActivity, socialActivationReward, changeNickPrice;
    static std::optional<std::vector<DailyBonusInfo>> dailyBonusInfos;
    static std::optional<std::vector<RoulettItemInfo>> roulettItems;
    static inline int roulettAttemptsCount = 0;
    static JsonPrefs tournamentAwardsJSONPrefs;
    static inline long long weeklyTournamentEndTime = 0;  // Unix seconds, like offersEndTime

    // Social networks, chat, clans.
    static Json socialGroups, vkImagesAchievements, vkImagesLevels;
    static inline int chatMinAccessLevel = 3, chatMinComplainLevel = 9;
    static inline bool chatIsComplaintsEnabled = true;
    static inline int chatModeratorAvailableBanTime = 3600;  // seconds
    static inline int maxClanMembers = 10;

    // Shops, sales, ads, push.
    static OrderedMap<std::string, Shared<BravikProduct>> productCatalog;  // by product id
    static inline long long offersEndTime = 0;
    static inline bool isBlackFriday = false, isNewYear = false;
    static std::map<std::string, bool> offerCheckboxes;  // by name; they show seasonal things on vehicles
    static std::vector<BankOffer> bankOffers;
    static std::vector<VIPOffer> vipOffers;
    static inline int newbieKitsAfterBattleShowingRate = 0;  // visits to the hangar until they are offered again
    static std::vector<Bravik::Offers::GameOffer> gamesOffers;
    static inline bool adsFree = false;         // no ads are shown in this run
    static inline int adsFreeDaysQuantity = 0;  // how many each purchase brings
    static inline bool isTapJoyEnabled = false;
    static std::string tapJoyAndroidSdkKey, tapJoyAndroidGcmSenderId, tapJoyIosSdkKey;
    static std::string pushwooshAppCode, pushwooshFCMSenderId, pushwooshApiToken;
    static std::string localizationStamp;  // identifies the server's translations; empty if there are none

    // These can't be configured.
    static constexpr int consumablesInventoryCapacity = 3, consumablesSuperWeaponInventoryCapacity = 1;
    static constexpr float tankIndicatorUsedConsumableShowingTime = 2;
    static constexpr int battleChatPanelItemsMaxCount = 3;
    static constexpr float battleChatPanelItemLiveTime = 10, battleChatMessageSendInterval = 15;
    static constexpr int accountManagementMinLevel = 4;
    static constexpr float ClanmateScoreBonusRatio = 0.5f, ClanmateSilverBonusRatio = 0.5f;
};
