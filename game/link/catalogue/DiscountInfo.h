#pragma once

#include "game/link/profile/Price.h"

class JsonPrefs;

namespace Bravik {
// A discount on one item: how large it is and when it ends.
struct DiscountInfo {
    DiscountInfo() = default;
    explicit DiscountInfo(const JsonPrefs& prefs);

    double endTime = -1;                  // in Unix seconds; -1 is long past
    int val = -1;                         // percent; -1: no discount
    bool LastCheckDiscountState = false;  // the state that the hangar last reacted to

    long long DiscountTimeRemain() const;  // seconds
    bool IsActive() const { return DiscountTimeRemain() > 0 && val > 0; }
    bool IsStateChanged() const { return IsActive() != LastCheckDiscountState; }
    ProfileInfo::Price GetDiscountPrice(const ProfileInfo::Price& price) const;
};
}
