#include "game/link/profile/ProfileSaving.h"

#include "engine/device/Log.h"
#include "engine/device/Preferences.h"
#include "engine/net/Digest.h"
#include "game/foundation/tools/MiscTools.h"
#include "game/link/profile/BattleCounters.h"
#include "game/link/profile/GameDataModes.h"
#include "game/link/profile/HangarVisit.h"
#include "game/link/profile/ProfileOperations.h"
#include "game/link/profile/ProfileSections.h"
#include "game/link/requests/HttpManager.h"
#include "game/link/requests/HttpResponse.h"
#include "game/link/texts/Localizer.h"
#include "game/options/GameData.h"

namespace ProfileInfo {
namespace {
// Older versions of the game store one device id for all hosts under this key, and still find it there. This version uses that id for the
// first host for which it has none, and notes under TakenGuidKey() that the id is taken. If the host doesn't know the id, the next host
// gets it.
std::string SharedGuidKey() {
    return "GUID_" + ToString(Http::Manager::Region());
}
std::string TakenGuidKey() {
    return SharedGuidKey() + "_taken";
}

void TakeSharedGuid() {
    const std::string shared = Preferences::GetText(SharedGuidKey());
    if (Preferences::Has(DeviceGuidKey()) || shared == Preferences::GetText(TakenGuidKey())) return;
    Preferences::SetText(DeviceGuidKey(), shared);
    Preferences::SetText(TakenGuidKey(), shared);
}
}

// The device has a separate id for each region and each host. A host is identified by its signing key.
std::string DeviceGuidKey() {
    return SharedGuidKey() + "_" + Digest({GameData::AuthenticationKey()}).substr(0, 16);
}

void AppGuid(const std::string& value) {
    // A host only sends an id if it doesn't know the device's. If that was the shared one, the next host may get it.
    if (appGUID == Preferences::GetText(TakenGuidKey())) Preferences::Delete(TakenGuidKey());
    appGUID = value;
    Log::KeepSecret(value);  // whoever knows it can play as this player
    Preferences::SetText(DeviceGuidKey(), value);
    if (std::string failure; !Preferences::Flush(&failure)) Log::Error("The device's id can't be kept: " + failure);
}

Task<> Load() {
    co_await NextFrame;  // lets the caller finish its frame first
    TakeSharedGuid();
    if (Preferences::Has(DeviceGuidKey())) appGUID = Preferences::GetText(DeviceGuidKey());
    Log::KeepSecret(appGUID);
    LoadDefaults();
}

// The result of OwnPart() when this device and the game server last agreed. Null before the first copy, when there are only default values.
static Json agreed;

void LoadDefaults() {
    Log::Info("Load defaults");
    agreed = {};
    ratedForBonus = false;
    gold = START_GOLD;
    silver = START_SILVER;
    fuel = START_FUEL;
    maxFuel = START_MAX_FUEL;
    experience = 0;
    CalcLevel();

    vehicleUpgrades.clear();
    InstalledVehicle(1);
    doubleExpVehicles = {currentVehicle};

    dailyBonusDay = launchesCount = daysInARow = 0;
    nickEntered = false;
    lastProfileSaveTimestamp = 0;
    VIPExpirationDate(int(MiscTools::unixOrigin));

    avatarOption = controlOption = 0;
    autoAimingType = 1;
    isHideMyFlag = isVoiceDisabled = false;
    isSliderControl = true;
    LoadTutorials(nullptr);
    LoadRoulettParamsFromDict(nullptr);
}

namespace {
Json Choices() {
    return {{"ConsumableInventoryPanelItems", consumableInventoryPanelItems},
            {"SuperWeaponsInventoryPanelItems", superWeaponsInventoryPanelItems},
            {"Invert", isInvert},
            {"SliderControl", isSliderControl},
            {"FireOnDoubleTap", isFireOnDoubleTap},
            {"HideMyFlag", isHideMyFlag},
            {"PushForDailyBonus", isPushForDailyBonus},
            {"PushForUpgrade", isPushForUpgrade},
            {"PushForFuel", isPushForFuel},
            {"VoiceDisabled", isVoiceDisabled},
            {"AvatarOption", avatarOption},
            {"ControlOption", controlOption},
            {"AutoAimingType", autoAimingType},
            {"LanguageIndex", languageIndex > 0 ? languageIndex : int(Localizer::Language())},
            {"GameMode", int(GameData::Mode())},
            {"LastMapId", lastMapId}};
}

// What the player sets and does on this device. The game server owns everything else in a save, and ignores it.
Json OwnPart() {
    Json tutorials = Json::object();
    for (const auto& [tutorial, isDone] : accomplishedTutorials) tutorials[ToString(tutorial)] = isDone;

    Json part = {{"CompletedTutorials", tutorials},
                 {"InitialAcceleration", {{"x", initialAcceleration.x}, {"y", initialAcceleration.y}, {"z", initialAcceleration.z}}},
                 {"OverallBattleStatisticsJson", ToJsonString(BattleCounters::OverallBattleStats())},
                 {"LaunchesCount", launchesCount},
                 {"TutorialIndex", TutorialIndex()},
                 {"Achievements", savedAchievements},
                 {"SeenWeeklyAwards", seenWeeklyAwards},
                 {"LastSessionVipStatus", isPlayerVIP}};
    part.update(Choices());
    return part;
}
}

// The totals that are added here belong to the save's format, but the game server ignores them and keeps its own.
std::string PrepareForSave() {
    Json save = {{"Gold", gold}, {"Silver", silver}, {"Fuel", fuel}, {"MaxFuel", maxFuel}, {"DoubleExpTanks", doubleExpVehicles}};
    save.update(OwnPart());
    return ToJsonString(save);
}

namespace {
using Response = Http::Response;

void Report(const std::string& data, const Response& response) {
    std::vector<std::pair<std::string, std::string>> facts{{"clientData", data}, {"response", response.text}};
    if (response.HaveErrors) facts.emplace_back("error", response.error);
    Http::Manager::ReportStats("profile", "savingFailed", facts);
}

// The game server may answer a save with its own copy, for example if another device has saved in between. This adds the player's
// choices made here since both last agreed, and whatever else in OwnPart() has changed since the save was sent. Another player's copy
// stays as it is.
Json WithLaterChanges(Json copy, const Json& sent) {
    const JsonPrefs read(copy);
    if (read.ValueInt("playerId") != profileId || !read.ValueObjectDict("data", nullptr)) return copy;
    const Json now = OwnPart(), choices = Choices();
    for (const auto& [key, value] : now.items()) {
        const Json& known = agreed.is_object() && choices.contains(key) ? agreed : sent;
        if (value != known.at(key)) copy["data"][key] = value;
    }
    return copy;
}

std::vector<SaveCallback> waiting;  // for the next save
bool isCopyWanted = false;          // by one of the waiting callers
bool isSaving = false;

// The game server either accepts the save, or sends its own copy of the profile, which replaces ours.
bool TakeAnswer(const Response& response, long long timestamp, const Json& sent) {
    if (response.HaveErrors) {
        Log::Warning("Save profile data fail: " + response.error);
        return false;
    }

    const Json* copy = response.Prefs.Value("profile");
    if (!copy) {
        lastProfileSaveTimestamp = timestamp;
        agreed = sent;
        return true;
    }
    Log::Info("Profile data load required");
    const Json newest = WithLaterChanges(*copy, sent);
    if (!LoadProfile(newest)) {
        Log::Error("Can't load profile! result: " + WithoutTokens(*response.Data()));
        return false;
    }
    agreed = OwnPart();
    if (newest != *copy) waiting.emplace_back();  // one more save, without a callback, sends the server these changes
    // Until then, both agree only on the server's values.
    for (const auto& [key, value] : newest.at("data").items())
        if (const Json theirs = copy->at("data").value(key, Json()); value != theirs) agreed[key] = theirs;
    Log::Info("Profile data load success");
    return true;
}

void Tell(const SaveCallback& callback, const Response& response, bool isSaved) {
    try {
        callback(response, isSaved);
    } catch (...) {
        LogHandlerFailure(callback.OwnerLife());
    }
}

// The game server may copy the profile just before a purchase, and the purchase's answer may arrive before that copy. The copy would then
// undo the purchase here, so a newer one is requested.
Task<Shared<Response>> Send(std::string data, long long timestamp, long long lastTimestamp) {
    for (;;) {
        const auto request = Http::Manager::CreateRequest("/player/save");
        request->Form.Add("data", data);
        request->Form.Add("timestamp", std::to_string(timestamp));
        request->Form.Add("lastTimestamp", std::to_string(lastTimestamp));
        hasChangedSinceSave = false;
        const auto response = co_await Http::Manager::Send(request);
        // An answer without a copy of this player's profile can't undo anything.
        if (!hasChangedSinceSave || response->Prefs.ValueInt("profile/playerId", -1) != profileId) co_return response;
    }
}

// One save at a time. Calls during a save, even from a callback, wait for the next one, which sends newer values.
Task<> SaveUntilNobodyWaits() {
    const Finally end{[] { isSaving = false; }};
    while (!waiting.empty()) {
        const std::vector<SaveCallback> callbacks = std::exchange(waiting, {});
        const bool fetches = std::exchange(isCopyWanted, false);
        // The server tells copies apart by this stamp, and two devices may save within a second. So it is always later than the last
        // copy's.
        const auto timestamp = std::max(static_cast<long long>(GameData::CurrentTimeStamp()), lastProfileSaveTimestamp + 1);
        const std::string data = PrepareForSave();
        const Json sent = OwnPart();
        if (Http::Manager::useDebugOutput) Http::Manager::dbg(data);

        auto response = co_await Send(data, timestamp, lastProfileSaveTimestamp);
        bool isSaved = TakeAnswer(*response, timestamp, sent);
        if (isSaved && fetches && !response->Prefs.Contains("profile")) {
            response = co_await Send(data, timestamp, 0);  // a save that isn't based on a copy is answered with one
            isSaved = TakeAnswer(*response, timestamp, sent);
        }
        if (!isSaved) Report(data, *response);
        for (const SaveCallback& callback : callbacks) Tell(callback, *response, isSaved);
    }
}
}

void SaveToServer(SaveCallback callback) {
    waiting.push_back(std::move(callback));
    if (!std::exchange(isSaving, true)) SaveUntilNobodyWaits();
}

void SaveAndFetch(SaveCallback callback) {
    isCopyWanted = true;
    SaveToServer(std::move(callback));
}

static void RetryUnlessFetched(const Http::Response&, bool isFetched) {
    constexpr double secondsBetweenFetches = 3;
    if (!isFetched) FetchAfter(secondsBetweenFetches);
}

// During a battle, the game server doesn't know the player's earnings yet, and a fetched profile would erase them. So wait for the hangar.
Task<> FetchAfter(double seconds) {
    co_await RealSeconds(seconds);
    co_await Until{[] { return !HangarVisit::IsLeft(); }};
    FetchProfile();
}

void FetchProfile() {
    SaveAndFetch(&RetryUnlessFetched);
}
}
