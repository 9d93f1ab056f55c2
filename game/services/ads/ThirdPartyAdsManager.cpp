#include "game/services/ads/ThirdPartyAdsManager.h"

#include "game/foundation/options/GameData.h"
#include "game/foundation/options/JsonPrefs.h"

void ThirdPartyAdsManager::SetupService(const std::string&, const Json& settings) {
    JsonPrefs(settings).Read("freeAdsDays", GameData::adsFreeDaysQuantity);
}
