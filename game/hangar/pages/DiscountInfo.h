#pragma once

#include "game/link/profile/Price.h"

class JsonPrefs;

namespace Bravik {
// A sale of one thing: how much cheaper it is, and until when.
struct DiscountInfo {
    DiscountInfo() = default;
    explicit DiscountInfo(const JsonPrefs& prefs);

    double endTime = -1;                  // Unix second
    int val = -1;                         // percent
    bool LastCheckDiscountState = false;  // what the hangar last acted on

    long long DiscountTimeRemain() const;  // seconds
    bool IsActive() const { return DiscountTimeRemain() > 0 && val > 0; }
    bool IsStateChanged() const { return IsActive() != LastCheckDiscountState; }
    ProfileInfo::Price GetDiscountPrice(const ProfileInfo::Price& price) const;
};
}
