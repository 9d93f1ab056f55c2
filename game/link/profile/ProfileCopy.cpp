#include "engine/device/Log.h"
#include "engine/objects/Scenes.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/foundation/tools/EnumExtensions.h"
#include "game/link/profile/BattleCounters.h"
#include "game/link/profile/HangarEvents.h"
#include "game/link/profile/HangarVisit.h"
#include "game/link/profile/ProfileOperations.h"
#include "game/link/profile/ProfileSaving.h"
#include "game/link/profile/ProfileSections.h"
#include "game/link/profile/QuestsInfo.h"
#include "game/link/requests/JsonPrefs.h"
#include "game/link/texts/Localizer.h"

// Replaces the whole profile with the game server's copy. The order matters, because setters raise events and later sections
// read earlier ones.
namespace ProfileInfo {
namespace {
bool hasPlayerChanged = false;  // since screens were last notified of changes

bool Refuse(const char* key) {
    Log::Error(std::string("Can't read ") + key + " value");
    return false;
}

// Reads a required value, which can't be negative.
template <class T>
bool Take(const JsonPrefs& copy, const char* key, T& value) {
    T read = -1;
    copy.Read(key, read);
    if (read < 0) return Refuse(key);
    value = read;
    return true;
}

bool TakePlayer(const JsonPrefs& copy) {
    if (!Take(copy, "Gold", gold) || !Take(copy, "Silver", silver)) return false;
    const std::string name = copy.ValueString("NickName");
    if (name.empty()) return Refuse("NickName");
    PlayerName(name);
    playerEmail = copy.ValueString("Email");

    int newExperience, vehicle;
    if (!Take(copy, "Experience", newExperience)) return false;
    Experience(newExperience);
    if (!Take(copy, "Fuel", fuel) || !Take(copy, "MaxFuel", maxFuel) || !Take(copy, "LastVisit", lastVisit)) return false;
    isFuelForInviteAvailable = copy.ValueBool("IsFuelForInviteAvailable", true);
    if (!Take(copy, "CurrentTank", vehicle)) return false;
    InstalledVehicle(vehicle);

    VIPExpirationDate(copy.ValueInt("VipExpiration"));
    LastSessionVipStatus = copy.ValueBool("LastSessionVipStatus");
    copy.Read("VipSilverRate", vipSilverRate);
    copy.Read("VipExpRate", vipExpRate);
    return !copy.ValueObjectDict("Tanks").empty() || Refuse("Tanks");
}

void TakeLanguage(const JsonPrefs& copy) {
    const int automatic = int(Localizer::GetDefaultLanguage());
    languageIndex = copy.ValueInt("LanguageIndex", automatic);
    const auto chosen = static_cast<Localizer::LocalizationLanguage>(languageIndex);
    if (chosen == Localizer::LocalizationLanguage::Undefined || !EnumExtensions::IsDefined(chosen)) languageIndex = automatic;
    Localizer::Language(static_cast<Localizer::LocalizationLanguage>(languageIndex));
}

void TakeSettings(const JsonPrefs& copy) {
    isInvert = copy.ValueBool("Invert");
    isSliderControl = copy.ValueBool("SliderControl", true);
    isFireOnDoubleTap = copy.ValueBool("FireOnDoubleTap");
    isHideMyFlag = copy.ValueBool("HideMyFlag");
    isPushForDailyBonus = copy.ValueBool("PushForDailyBonus", true);
    isPushForUpgrade = copy.ValueBool("PushForUpgrade", true);
    isPushForFuel = copy.ValueBool("PushForFuel", true);
    isVoiceDisabled = copy.ValueBool("VoiceDisabled");
    avatarOption = copy.ValueInt("AvatarOption");
    controlOption = copy.ValueInt("ControlOption");
    autoAimingType = copy.ValueInt("AutoAimingType", 1);
    TakeLanguage(copy);
}

void TakeRewards(const JsonPrefs& copy) {
    launchesCount = copy.ValueInt("LaunchesCount", 1);
    nextDayServerTime = copy.ValueDouble("NextDayServerTime");
    dailyBonusDay = copy.ValueInt("DailyBattleBonus/day");
    dailyBonusMissed = copy.ValueInt("DailyBattleBonus/missed");
    dailyBonusIsAvailable = copy.ValueBool("DailyBattleBonus/isAvailable");
    goldKitAwardIsObtained = copy.ValueBool("GoldKitAwardIsObtained", true);
    goldKitAwardVal = copy.ValueInt("GoldKitAwardVal");
    isSocialActivated = copy.ValueBool("IsSocialActivated");
    lastMapId = copy.ValueInt("LastMapId");
    nickEntered = copy.ValueBool("NickEntered", true);
    nickRejected = copy.ValueBool("NickRejected", true);
    daysInARow = copy.ValueInt("DaysInARow");
    ratedForBonus = copy.ValueBool("RatedForBonus");
    isGameRated = copy.ValueBool("IsGameRated");
    unreadMessages = copy.ValueInt("UnreadMessages");
    LoadBravikOffers(copy.ValueObjectDict("BravikOffers", nullptr));
}

// These sections keep their values if the copy doesn't contain them.
void TakeOptionalSections(const JsonPrefs& copy) {
    if (const Json* section = copy.ValueObjectDict("Consumables", nullptr)) LoadInventory(section);
    if (const Json* section = copy.ValueObjectList("ConsumableInventoryPanelItems", nullptr))
        LoadConsumableInventoryPanelItemsFromDict(section);
    if (const Json* section = copy.ValueObjectList("SuperWeaponsInventoryPanelItems", nullptr))
        LoadSuperWeaponsInventoryPanelItemsFromDict(section);
    if (const Json* section = copy.ValueObjectDict("WheelOfFortune", nullptr)) LoadRoulettParamsFromDict(section);
    if (const Json* section = copy.ValueObjectDict("weeklyAwards", nullptr)) weeklyAwardsDict = *section;
    if (const Json* section = copy.ValueObjectDict("ClanInfo", nullptr)) clanInfoDict = *section;
    if (const Json* section = copy.ValueObjectList(notificationsJsonObjectName, nullptr)) notificationsList = *section;
}
}

bool LoadProfile(const Json& envelope) {
    if (!envelope.is_object()) {
        Log::Error("Can't get profile data for loading!");
        return false;
    }
    const JsonPrefs read(envelope);
    if (!read.Contains("data") || !read.Contains("timestamp") || !read.Contains("playerId")) {
        Log::Error("Can't get 'data', 'timestamp' or 'playerId' from profile data for loading!");
        return false;
    }
    const int before = std::exchange(profileId, read.ValueInt("playerId"));
    hasPlayerChanged |= before != profileId;
    return ApplyLoadedData(read.ValueObjectDict("data", nullptr), read.ValueLong("timestamp"));
}

bool ApplyLoadedData(const Json* data, long long timestamp) {
    static const Json none = Json::object();
    const JsonPrefs copy(data ? *data : none);
    if (!TakePlayer(copy)) return false;

    GetDoubleExpVehiclesList(&copy.ValueObjectList("DoubleExpTanks"));
    ParseKits(copy.ValueObjectDict("Kits", nullptr));
    TakeInitialAcceleration(copy);
    GetSocialActivity(&copy.ValueObjectList("SocialActivity"));
    lastLevelUpAward = copy.ValueInt("LastLevelUpAward", 1);
    savedAchievements = copy.ValueObjectDict("Achievements");
    QuestsInfo::FromDictionary(copy.ValueObjectList("Quests"));
    BattleCounters::SetOverallBattleStatsDictionary(copy.ValueString("OverallBattleStatisticsJson"));

    TakeSettings(copy);
    TakeRewards(copy);
    TakeOptionalSections(copy);
    GetVehiclesFromDict(&copy.ValueObjectDict("Tanks"));

    lastProfileSaveTimestamp = timestamp;
    Log::Info("Profile data loaded, lastProfileSaveTimestamp=" + std::to_string(timestamp));
    if (copy.Contains("isServerLogsEnabled")) {
        isServerLogsEnabled = copy.ValueBool("isServerLogsEnabled");
        Log::Info(std::string("isServerLogsEnabled set to ") + (isServerLogsEnabled ? "True" : "False"));
    }
    if (const Json* ads = copy.ValueObjectDict("Ads", nullptr)) LoadAdsParametersFromDic(ads);
    LoadTutorials(&copy.ValueObjectDict("CompletedTutorials"));
    SetGameMode(copy);  // comes after the tutorials, because there is only one mode until the battle tutorial is done
    IsGoldDiscountLimitReached = copy.ValueBool("IsGoldDiscountLimitReached");
    IsSilverDiscountLimitReached = copy.ValueBool("IsSilverDiscountLimitReached");
    IsVIPDiscountLimitReached = copy.ValueBool("IsVipDiscountLimitReached");

    NotifyAboutChanges(/*vehiclesChanged=*/true);
    if (copy.Contains("EULA"))
        EULA = copy.ValueBool("EULA");
    else
        Log::Error("!!!Could't load EULA!!!");
    return true;
}

void NotifyAboutChanges(bool vehiclesChanged) {
    CalcLevel();
    // VIP players have their own hangar, so a change of that status reloads it. Logging in to another account reloads it, too, because it
    // still shows the previous player's leaderboards, friends, messages and consumables.
    const bool isOtherPlayer = std::exchange(hasPlayerChanged, false);
    if (HangarVisit::IsReady() && !HangarVisit::IsLeft() && (isOtherPlayer || Scenes::ActiveName() != GameData::HangarSceneName()))
        return HangarVisit::current->Reload();

    Dispatcher::Send(EventId::ProfileMoneyChange, Money{gold, silver});
    if (vehiclesChanged) Dispatcher::Send(EventId::ShopInfoLoadedFromServer);
    if (HangarVisit::IsReady()) Dispatcher::Send(EventId::ProfileInfoLoadedFromServer);
}
}
