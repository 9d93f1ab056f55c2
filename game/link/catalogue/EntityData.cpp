#include "game/link/catalogue/EntityData.h"

#include "game/link/catalogue/DiscountInfo.h"
#include "game/link/profile/ProfileOperations.h"
#include "game/link/requests/JsonPrefs.h"

namespace {
// If both forms are present, the number decides.
bool ReadFlag(const JsonPrefs& prefs, const char* asNumber, const char* asFlag) {
    return prefs.Contains(asNumber) ? prefs.ValueInt(asNumber) > 0 : prefs.ValueBool(asFlag);
}
}

EntityData::EntityData(const JsonPrefs& prefs) {
    prefs.Read("id", id);
    prefs.Read("position", position);
    isHidden = ReadFlag(prefs, "hidden", "isHidden");
    isVip = ReadFlag(prefs, "vip", "isVip");
    isComingSoon = prefs.ValueInt("comingSoon") > 0;
    prefs.Read("availabilityLevel", availabilityLevel);
    if (prefs.ValueInt("price/value", -1) >= 0) price = ProfileInfo::Price::FromDictionary(prefs.ValueObjectDict("price"));
}

bool EntityData::LockCondition() const {
    return !IsAvailableByLevel();
}

bool EntityData::VipCondition() const {
    return ProfileInfo::IsPlayerVIP() || !isVip;
}

bool EntityData::IsAvailableByLevel() const {
    return ProfileInfo::Level() >= availabilityLevel;
}

bool EntityData::HasActiveDiscount() const {
    return discount && discount->IsActive();
}

std::optional<ProfileInfo::Price> EntityData::DiscountedPrice() {
    auto full = Price();
    return full && HasActiveDiscount() ? discount->GetDiscountPrice(*full) : full;
}

int EntityData::DiscountVal() const {
    return discount ? discount->val : 0;
}
