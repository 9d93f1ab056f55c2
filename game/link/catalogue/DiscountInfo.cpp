#include "game/link/catalogue/DiscountInfo.h"

#include "game/link/requests/JsonPrefs.h"
#include "game/options/GameDataClock.h"
#include "rules/GameRules.h"

Bravik::DiscountInfo::DiscountInfo(const JsonPrefs& prefs) {
    prefs.Read("endTime", endTime);
    prefs.Read("discount", val);
    LastCheckDiscountState = IsActive();
}

long long Bravik::DiscountInfo::DiscountTimeRemain() const {
    const double seconds = endTime - GameData::CorrectedCurrentTimeStamp();
    return static_cast<long long>(std::clamp(seconds, -1e15, 1e15));  // prevents overflow, whatever end the server sends
}

ProfileInfo::Price Bravik::DiscountInfo::GetDiscountPrice(const ProfileInfo::Price& price) const {
    return {std::max(0, GameRules::Discounted(price.value, val)), price.currency};
}
