#include "game/hangar/pages/DiscountInfo.h"

#include "game/foundation/options/GameData.h"
#include "game/foundation/options/JsonPrefs.h"

Bravik::DiscountInfo::DiscountInfo(const JsonPrefs& prefs) {
    prefs.Read("endTime", endTime);
    prefs.Read("discount", val);
    LastCheckDiscountState = IsActive();
}

long long Bravik::DiscountInfo::DiscountTimeRemain() const {
    const double seconds = endTime - GameData::CorrectedCurrentTimeStamp();
    return static_cast<long long>(std::clamp(seconds, -1e15, 1e15));  // whatever end the server names, this fits
}

// In single precision, like the game server: 100 less 33 percent is 66.
ProfileInfo::Price Bravik::DiscountInfo::GetDiscountPrice(const ProfileInfo::Price& price) const {
    const float share = static_cast<float>(val) / -100 + 1;
    return {std::max(0, static_cast<int>(share * static_cast<float>(price.value))), price.currency};
}
