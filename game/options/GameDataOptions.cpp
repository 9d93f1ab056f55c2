#include "game/options/GameDataOptions.h"

#include <algorithm>

#include "engine/content/ContentManifest.h"
#include "engine/device/Log.h"
#include "engine/net/RealtimeClient.h"
#include "game/battle/connection/MatchMaker.h"
#include "game/foundation/tools/HelpTools.h"
#include "game/gui/pages/GUIPager.h"
#include "game/link/bundles/ContentBundleManager.h"
#include "game/link/catalogue/BravikProduct.h"
#include "game/link/catalogue/MapId.h"
#include "game/link/catalogue/MapInfo.h"
#include "game/options/GameData.h"
#include "game/options/JsonPrefs.h"
#include "game/progress/rewards/DailyBonusInfo.h"
#include "game/progress/wheel/RoulettItemInfo.h"
#include "game/services/ads/ThirdPartyAdsManager.h"
#include "game/services/promotions/GameOffer.h"
#include "game/shop/bank/BankOffer.h"
#include "game/shop/bank/VIPOffer.h"

using ProfileInfo::Price;

std::optional<Price> GameDataOptions::awardForRateGame = Price::Silver(5000);
std::optional<Price> GameDataOptions::awardForSocialActivity = Price::Gold(50);
std::optional<Price> GameDataOptions::socialActivationReward = Price::Gold(7);
std::optional<Price> GameDataOptions::changeNickPrice = Price::Gold(10);
std::optional<std::vector<DailyBonusInfo>> GameDataOptions::dailyBonusInfos;
std::optional<std::vector<RoulettItemInfo>> GameDataOptions::roulettItems;
JsonPrefs GameDataOptions::tournamentAwardsJSONPrefs;
Json GameDataOptions::socialGroups, GameDataOptions::vkImagesAchievements, GameDataOptions::vkImagesLevels;
OrderedMap<std::string, Shared<BravikProduct>> GameDataOptions::productCatalog;
std::map<std::string, bool> GameDataOptions::offerCheckboxes;
std::vector<BankOffer> GameDataOptions::bankOffers;
std::vector<VIPOffer> GameDataOptions::vipOffers;
std::vector<Bravik::Offers::GameOffer> GameDataOptions::gamesOffers;
std::string GameDataOptions::tapJoyAndroidSdkKey, GameDataOptions::tapJoyAndroidGcmSenderId, GameDataOptions::tapJoyIosSdkKey;
std::string GameDataOptions::pushwooshAppCode, GameDataOptions::pushwooshFCMSenderId, GameDataOptions::pushwooshApiToken;
std::string GameDataOptions::localizationStamp;

int GameDataOptions::MaxPing() {
    return Realtime().IsMaster() ? maxMasterPing : maxPing;
}

// A missing key keeps the value from the header, unless another one is given here. A missing price becomes none.
namespace {
using Data = GameData;

void ReadBattleRules(const JsonPrefs& data) {
    data.Read("isFreeSandboxRespawn", Data::isFreeSandboxRespawn);
    data.Read("maxPlayers", Data::maxPlayers);
    data.Read("respawnTime", Data::respawnTime);
    data.Read("minPlayersForBattleStart", Data::minPlayersForBattleStart);
    data.Read("maxInactivityTime", Data::maxInactivityTime);
    data.Read("battleDuration", Data::battleDuration);
    data.Read("maxPing", Data::maxPing);
    data.Read("maxMasterPing", Data::maxMasterPing);
    data.Read("pingDetectionPeriod", Data::pingDetectionPeriod);
    data.Read("pingDetectionInterval", Data::pingDetectionInterval);
    data.Read("battleRoomLifetime", Data::battleRoomLifetime);
    data.Read("prolongTimeAddition", Data::prolongTimeAddition);
    data.Read("goldRushMinTime", Data::goldRushMinTime);
    data.Read("isProlongTimeEnabled", Data::isProlongTimeEnabled);
    // Without an option of its own, the gold rush is on if prolonging is.
    Data::isGoldRushEnabled = data.ValueBool("isGoldRushEnabled", Data::isProlongTimeEnabled);
    data.Read("prolongTimeShow", Data::prolongTimeShow);
    data.Read("hastenPrice", Data::hastenPrice);
    data.Read("shellHitSyncInterval", Data::shellHitSyncInterval);
    data.Read("isReconnectEnabled", Data::isReconnectEnabled);
    data.Read("reconnectTimeout", Data::reconnectTimeout);
    data.Read("critDamageRatio", Data::critDamageRatio);
    data.Read("normDamageRatio", Data::normDamageRatio);
    data.Read("isConsumableEnabled", Data::isConsumableEnabled);
    if (!Data::isConsumableEnabled) GUIPager::disabledDynamicPages.insert("ConsumablesPage");
    data.Read("divideMobilePlayers", Data::divideMobilePlayers);
    data.Read("speedRatio", Data::speedRatio);
    data.Read("odometerRatio", Data::odometerRatio);

    Data::gameModes.clear();
    for (auto& [name, isAllowed] : data.ValueObjectDict("gameModes").items()) {
        const auto mode = FromString<Data::GameMode>(name);
        if (!mode || ToString(*mode) != name || *mode == Data::GameMode::Unknown) continue;
        if (FromJson<bool>(isAllowed).value_or(false)) Data::gameModes.push_back(*mode);
    }
    if (Data::gameModes.empty()) Data::gameModes.push_back(Data::DefaultGameMode());
}

void ReadHangarRules(const JsonPrefs& data) {
    data.Read("fuelForInvite", Data::fuelForInvite);
    data.Read("countryFlagsIsOn", Data::countryFlagsIsOn);
    data.Read("playerSandboxLevel", Data::playerSandboxLevel);
    data.Read("levelUpAwardCoeffSilver", Data::levelUpAwardCoefficientSilver);
    data.Read("levelUpAwardCoeffGold", Data::levelUpAwardCoefficientGold);
    data.Read("rateGame/enabled", Data::isAwardForRateGameEnabled);
    Data::awardForRateGame = data.ValuePrice("rateGame/price");
    data.Read("bonusForSocialActivity/enabled", Data::isBonusForSocialActivityEnabled);
    Data::awardForSocialActivity = data.ValuePrice("bonusForSocialActivity/price");
    Data::socialActivationReward = data.ValuePrice("socialActivationReward");
    Data::changeNickPrice = data.ValuePrice("changeNickPrice");
}

void ReadBonuses(const JsonPrefs& data) {
    auto& chances = Data::BonusChancesData;
    data.Read("minPlayersForBonusesSpawn", chances.minPlayersForSpawn);
    data.Read("goldChance", chances.goldChance);
    data.Read("goldChanceMin", chances.goldChanceMin);
    data.Read("silverChance", chances.silverChance);
    data.Read("experienceChance", chances.experienceChance);

    Data::BonusAmountsData = BonusAmounts(data.ValueObjectList("amountDividers"));
    data.Read("silverRandCoeffMin", Data::BonusAmountsData.minRandomCoefficient);
    data.Read("silverRandCoeffMax", Data::BonusAmountsData.maxRandomCoefficient);
}

void ReadSocialSettings(const JsonPrefs& data) {
    Data::socialGroups = data.ValueObjectDict("groups");
    Data::vkImagesAchievements = data.ValueObjectDict("vkImages/achievements");
    Data::vkImagesLevels = data.ValueObjectList("vkImages/levels");
}

void ReadSales(const JsonPrefs& data) {
    Data::offersEndTime = data.ValueLong("endTime", -1);
    data.Read("isBlackFriday", Data::isBlackFriday);
    data.Read("isNewYear", Data::isNewYear);
    for (auto& [name, value] : data.GetDataAsDictionary()->items())
        if (value.is_boolean()) Data::offerCheckboxes[name] = value.get<bool>();
}

void ReadBots(const JsonPrefs& data) {
    data.Read("isBotsEnabled", Data::isBotsEnabled);
    Realtime().playsAlone = Data::isBotsEnabled;  // with bots, a battle can go on while the room server is silent
    data.Read("botLifetime", Data::botLifetime);
    data.Read("minBotCount", Data::minBotCount);
    data.Read("maxBotCount", Data::maxBotCount);
    data.Read("minBotEngageDelay", Data::minBotEngageDelay);
    data.Read("maxBotEngageDelay", Data::maxBotEngageDelay);
    data.Read("targetHumanChance", Data::targetHumanChance);
    constexpr int most = 9;  // each bot needs a layer of its own, from "Bot1" to "Bot9"
    Data::minBotCount = std::min(Data::minBotCount, most);
    Data::maxBotCount = std::min(Data::maxBotCount, most);
}

template <class Record>
std::vector<Record> ReadList(const Json& list) {
    std::vector<Record> records;
    for (const Json& one : list) records.emplace_back(one);
    return records;
}

void ReadChat(const JsonPrefs& data) {
    data.Read("minAccessLevel", Data::chatMinAccessLevel);
    data.Read("minComplainLevel", Data::chatMinComplainLevel);
    data.Read("isComplaintsEnabled", Data::chatIsComplaintsEnabled);
    data.Read("moderatorAvailableBanTime", Data::chatModeratorAvailableBanTime);
}

// A game server that was updated may list maps that only newer games have. A map that isn't enabled is only announced, and needs no scene.
bool HasScene(MapId map) {
    const auto bundles = ContentBundles::ContentBundleManager::ContentBundleManifestObject;
    return !bundles || map == MapId::random_map || bundles->Find(HelpTools::GameBundle(ToString(map)));
}

void ReadMaps(const Json& list) {
    Data::allMapsDic.clear();
    int order = 0;
    for (const Json& one : list) {
        auto map = Shared<MapInfo>::Make(one, order++);
        if (map->isEnabled && !HasScene(map->id)) continue;
        Data::allMapsDic[map->id] = map;
    }
    Data::UpdateAvailableMaps();
}

void LogMissing(const std::string& key, const std::string& service = {}) {
    Log::Info(service + "There is no \"" + key + "\" section in option from server!");
}

void ReadAds(const JsonPrefs& data) {
    if (data.Contains("TapJoy"))
        Data::isTapJoyEnabled = data.ValueBool("TapJoy/show");
    else
        LogMissing("TapJoy");

    Data::adsFree = true;
    for (const char* service : {"VideoAds", "ChartBoost"}) {
        if (!data.Contains(service)) {
            LogMissing(service);
            continue;
        }
        ThirdPartyAdsManager::SetupService(service, data.ValueObjectDict(service));
        Data::adsFree = false;
    }
}

void ReadServiceKeys(const JsonPrefs& options) {
    struct {
        const char *group, *key, *service;
        std::string& to;
    } const keys[] = {
        {"TapjoySettings/", "androidSdkKey", "TapJoy: ", Data::tapJoyAndroidSdkKey},
        {"TapjoySettings/", "androidGcmSenderId", "TapJoy: ", Data::tapJoyAndroidGcmSenderId},
        {"TapjoySettings/", "iosSdkKey", "TapJoy: ", Data::tapJoyIosSdkKey},
        {"PushwooshSettings/", "appCode", "Pushwoosh: ", Data::pushwooshAppCode},
        {"PushwooshSettings/", "gcmId", "Pushwoosh: ", Data::pushwooshFCMSenderId},
    };
    for (auto& [group, key, service, to] : keys) {
        if (options.Contains(std::string(group) + key))
            to = options.ValueString(std::string(group) + key);
        else
            LogMissing(key, service);
    }
    options.Read("PushwooshSettings/authToken", Data::pushwooshApiToken);
    if (!Data::pushwooshApiToken.empty()) Log::KeepSecret(Data::pushwooshApiToken);
}

void ReadBattleService(const JsonPrefs& data) {
    const std::string region = data.ValueString("region");
    for (const RegionServer& known : Realtime().regions)
        if (known.code == region) Realtime().preferredRegion = region;

    Data::allowBackgroundConnection = data.ValueBool("allowBackgroundConnection");
    // A message passes two connections, to the server and from it. Each may lose it, and then sends it again after a round trip. That makes
    // four ways, each of which takes no longer than a connection may be silent, or than the highest ping.
    Realtime().longestWay = 4 * std::max(RoomLimits::silence, std::max(Data::maxPing, Data::maxMasterPing) / 1000.0);
    if (Data::allowBackgroundConnection) Realtime().backgroundTimeout = data.ValueFloat("backgroundTimeout", 60);
}

void ReadProducts(const Json& list) {
    for (const Json& one : list) {
        auto product = Shared<BravikProduct>::Make(JsonPrefs(one));
        if (product->ID.empty() || Data::productCatalog.contains(product->ID)) {
            Log::Error("A product without an id of its own is left out: '" + product->ID + "'");
            continue;
        }
        Data::productCatalog[product->ID] = product;
    }
}

bool IsOnOffer(const std::string& productId) {
    const auto found = Data::productCatalog.find(productId);
    return found != Data::productCatalog.end() && found->second->IsActive;
}

void ReadOffers(const JsonPrefs& options) {
    for (const Json& one : options.ValueObjectList("DiscountOfferItems/BankOffers"))
        if (const BankOffer offer{JsonPrefs(one)}; IsOnOffer(offer.ID)) Data::bankOffers.push_back(offer);
    for (const Json& one : options.ValueObjectList("DiscountOfferItems/VIPOffers"))
        if (const VIPOffer offer{JsonPrefs(one)}; IsOnOffer(offer.ID) && offer.DurationDiff > 0) Data::vipOffers.push_back(offer);
}
}

// The order matters: rewards look up consumables, and offers look up products.
bool GameData::LoadServerOptions(const JsonPrefs& options) {
    const auto section = [&](const char* name) { return JsonPrefs(*options.Value(name)); };
    const auto isMissing = [&](const std::string& name, const std::string& message) {
        if (options.Contains(name)) return false;
        Log::Error(message);
        return true;
    };
    const auto isSectionMissing = [&](const std::string& name) {
        return isMissing(name, "There is no '" + name + "' section in options from server");
    };

    if (isMissing("GameData", "ProfileInfo.LoadServerOptions: 'GameData' key not found")) return false;
    ReadBattleRules(section("GameData"));
    ReadHangarRules(section("GameData"));
    ReadBonuses(JsonPrefs(options.ValueObjectDict("BonusesData")));
    if (options.Contains("HangarController")) {
        options.Read("HangarController/hideScoresTillLevel", hideScoresTillLevel);
        refuellingTime = options.ValueInt("HangarController/refuellingTime");
    }

    if (isSectionMissing("SocialSettings")) return false;
    ReadSocialSettings(section("SocialSettings"));
    if (const Json* sales = options.ValueObjectDict("DiscountOfferItems", nullptr)) ReadSales(JsonPrefs(*sales));
    newbieKitsAfterBattleShowingRate = options.ValueInt("Kits/kitsAfterBattleShowingRate");

    if (isSectionMissing("BotSettings")) return false;
    ReadBots(section("BotSettings"));

    if (isSectionMissing("TanksData")) return false;
    LoadCatalogues(options);

    if (options.Contains("DailyBattleBonus")) dailyBonusInfos = ReadList<DailyBonusInfo>(options.ValueObjectList("DailyBattleBonus/days"));
    if (options.Contains("WheelOfFortune")) roulettItems = ReadList<RoulettItemInfo>(options.ValueObjectList("WheelOfFortune/sectors"));
    options.Read("WheelOfFortune/attempts", roulettAttemptsCount);

    if (isSectionMissing("MatchmakerSettings")) return false;
    if (isMissing("MatchmakerSettings/rules", "There is no rules section in matchmaker settings")) return false;
    Matchmaking::MatchMaker::SetMatchmakerRules(options.ValueObjectList("MatchmakerSettings/rules", nullptr));
    if (options.Contains("MatchmakerSettings/specialCountries"))
        LoadSpecialCountries(options.ValueObjectList("MatchmakerSettings/specialCountries", nullptr));
    else
        Log::Info("There is no special countries section in matchmaker settings");

    if (isSectionMissing("TournamentAwards")) return false;
    tournamentAwardsJSONPrefs = JsonPrefs(Json(options.ValueObjectDict("TournamentAwards")));
    weeklyTournamentEndTime = tournamentAwardsJSONPrefs.ValueLong("endTime");

    if (isSectionMissing("Chat")) return false;
    ReadChat(section("Chat"));
    if (isSectionMissing("ProfileInfo")) return false;  // it must be there, though nothing is read from it
    if (isSectionMissing("Maps")) return false;
    ReadMaps(options.ValueObjectList("Maps"));
    ReadAds(JsonPrefs(options.ValueObjectDict("AdsServices")));
    ReadServiceKeys(options);

    if (isSectionMissing("ClanSettings")) return false;
    options.Read("ClanSettings/maxMembers", maxClanMembers);
    for (auto& [id, offer] : options.ValueObjectDict("BravikOffer/games").items())
        gamesOffers.push_back(Bravik::Offers::GameOffer::fromDictionary(id, offer));
    if (const Json* service = options.ValueObjectDict("PhotonSettings", nullptr)) ReadBattleService(JsonPrefs(*service));
    if (options.Contains("ClientLocalization")) {
        localizationStamp = options.ValueString("ClientLocalization/current");
        Log::Info("Localization stamp " + localizationStamp);
    }

    if (isMissing("DonateCatalog", "ProfileInfo.LoadServerOptions: 'DonateCatalog' key not found")) return false;
    ReadProducts(options.ValueObjectList("DonateCatalog"));
    ReadOffers(options);
    return true;
}
