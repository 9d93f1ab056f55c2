#include "game/services/ads/ThirdPartyAdsService.h"

#include <algorithm>

#include "engine/data/SceneClass.h"
#include "game/foundation/tools/CollectionExtensions.h"

SCENE_CLASS(ThirdPartyAdsService, Component, parsingKey, supportedPlatforms)

ThirdPartyAdsService::AdsSettings ThirdPartyAdsService::AdsSettings::Parse(const Json& dict) {
    using enum AdsShowingMode;
    const std::pair<const char*, AdsShowingMode> places[] = {
        {"beforeBattle", BeforeBattle}, {"afterBattle", AfterBattle}, {"onQuit", OnQuit}};
    AdsSettings parsed;
    for (const auto& [key, place] : places)
        if (CollectionExtensions::ExtractOrDefault(dict, key, false)) parsed.ShowingMode = parsed.ShowingMode | place;
    return parsed;
}

bool ThirdPartyAdsService::IsSupportedOnCurrentPlatform() const {
    return std::ranges::find(supportedPlatforms, Device::Platform()) != supportedPlatforms.end();
}
