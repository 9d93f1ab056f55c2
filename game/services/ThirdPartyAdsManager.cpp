#include "game/services/ThirdPartyAdsManager.h"

#include "game/foundation/GameData.h"
#include "game/foundation/JsonPrefs.h"

void ThirdPartyAdsManager::SetupService(const std::string&, const Json& settings) {
    JsonPrefs(settings).Read("freeAdsDays", GameData::adsFreeDaysQuantity);
}
