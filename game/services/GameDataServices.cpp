#include "game/services/GameDataServices.h"

#include "engine/device/Log.h"
#include "game/link/requests/JsonPrefs.h"
#include "game/services/ads/ThirdPartyAdsManager.h"

namespace {
void LogMissing(const std::string& key, const std::string& service = {}) {
    Log::Info(service + "There is no \"" + key + "\" section in option from server!");
}

void ReadAds(const JsonPrefs& data) {
    if (data.Contains("TapJoy"))
        GameData::isTapJoyEnabled = data.ValueBool("TapJoy/show");
    else
        LogMissing("TapJoy");

    GameData::adsFree = true;  // unless the server lists one of these services
    for (const char* service : {"VideoAds", "ChartBoost"}) {
        if (!data.Contains(service)) {
            LogMissing(service);
            continue;
        }
        ThirdPartyAdsManager::SetupService(service, data.ValueObjectDict(service));
        GameData::adsFree = false;
    }
}

void ReadServiceKeys(const JsonPrefs& options) {
    struct {
        const char *group, *key, *service;
        std::string& to;
    } const keys[] = {
        {"TapjoySettings/", "androidSdkKey", "TapJoy: ", GameData::tapJoyAndroidSdkKey},
        {"TapjoySettings/", "androidGcmSenderId", "TapJoy: ", GameData::tapJoyAndroidGcmSenderId},
        {"TapjoySettings/", "iosSdkKey", "TapJoy: ", GameData::tapJoyIosSdkKey},
        {"PushwooshSettings/", "appCode", "Pushwoosh: ", GameData::pushwooshAppCode},
        {"PushwooshSettings/", "gcmId", "Pushwoosh: ", GameData::pushwooshFCMSenderId},
    };
    for (auto& [group, key, service, to] : keys) {
        if (options.Contains(std::string(group) + key))
            to = options.ValueString(std::string(group) + key);
        else
            LogMissing(key, service);
    }
    options.Read("PushwooshSettings/authToken", GameData::pushwooshApiToken);
    if (!GameData::pushwooshApiToken.empty()) Log::KeepSecret(GameData::pushwooshApiToken);
}
}

void GameData::ReadServices(const JsonPrefs& options) {
    options.Read("GameData/rateGame/enabled", isAwardForRateGameEnabled);
    awardForRateGame = options.ValuePrice("GameData/rateGame/price");
    ReadAds(JsonPrefs(options.ValueObjectDict("AdsServices")));
    ReadServiceKeys(options);
    for (auto& [id, offer] : options.ValueObjectDict("BravikOffer/games").items())
        gamesOffers.push_back(Bravik::Offers::GameOffer::fromDictionary(id, offer));
}
