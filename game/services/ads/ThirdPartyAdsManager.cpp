#include "game/services/ads/ThirdPartyAdsManager.h"

#include "engine/data/SceneClass.h"
#include "game/foundation/tools/DT.h"
#include "game/link/profile/ProfileOperations.h"
#include "game/link/requests/JsonPrefs.h"
#include "game/services/GameDataServices.h"
#include "game/services/ads/ThirdPartyAdsService.h"

SCENE_CLASS(ThirdPartyAdsManager, Component, services)

Event<> ThirdPartyAdsManager::Closing;

void ThirdPartyAdsManager::WhenWoken() {
    if (instance) return object.Destroy();
    instance = this;
    object.KeepAcrossScenes();
    std::erase_if(services, [](const auto& service) { return !service->Initialize(); });
}

void ThirdPartyAdsManager::WhenDestroyed() {
    if (instance != this) return;
    for (const auto& service : services)
        if (service) service->Terminate();  // when everything is destroyed, the service may be gone first
    Closing.Clear();
}

Ref<ThirdPartyAdsService> ThirdPartyAdsManager::GetServiceWithName(const std::string& name) {
    if (!instance) return {};
    for (const auto& service : instance->services)
        if (service->parsingKey == name) return service;
    return {};
}

void ThirdPartyAdsManager::SetupService(const std::string& name, const Json& settings) {
    JsonPrefs(settings).Read("freeAdsDays", GameData::adsFreeDaysQuantity);
    if (const auto service = GetServiceWithName(name)) return service->Setup(ThirdPartyAdsService::AdsSettings::Parse(settings));
    DT::LogWarning(
        "All referenced ThirdPartyAdsService doesn't match received settings key \"{0}\"! Try to assign proper parsing key for suitable "
        "ThirdPartyAdsService in ThirdPartyAdsManager or check incoming data.",
        name);
}

void ThirdPartyAdsManager::Show(AdsShowingMode targetPlace, Handler<> continuation) {
    // 1. What happens at the end, with or without an advertisement.
    IsShowing = true;
    Closing.Clear();
    Closing += std::move(continuation);
    Closing += +[] { IsShowing = false; };
    if (!instance || GameData::adsFree || ProfileInfo::IsBattleTutorial()) return Closing();

    // 2. The services that may show something here.
    auto& candidates = instance->showingServices;
    candidates.clear();
    for (const auto& service : instance->services) {
        if (!(service->Settings().ShowingMode & targetPlace)) continue;
        service->ClosingCallback({instance, &ThirdPartyAdsManager::ShowingCallback});
        candidates.push_back(service);
    }
    if (candidates.empty()) {
        DT::LogWarning("showingServices.Count = 0 for targetPlace {0}. Skip showing ads!", targetPlace);
        return Closing();
    }

    // 3. Try the first one.
    DT::Log("Show Ads {0}", candidates.front()->parsingKey);
    candidates.front()->ShowInterstitial();
}

void ThirdPartyAdsManager::ShowingCallback(bool wasShown) {
    if (wasShown || showingServices.size() < 2) return Closing();
    showingServices.pop_front();
    showingServices.front()->ShowInterstitial();
}
