#pragma once

#include <string>

#include "engine/base/Enum.h"
#include "game/link/profile/Price.h"

class JsonPrefs;

namespace Tanks::Models {
ENUM(WeeklyAwardsArea, World, Country, Region, Clans)

// What a place in the weekly tournament brings.
struct WeeklyAward {
    WeeklyAward(WeeklyAwardsArea area, const JsonPrefs& prefs);  // throws std::invalid_argument without a place or a price

    std::string Id;  // of an award that this player has won, else empty
    WeeklyAwardsArea Area;
    std::string AreaName;
    int Place = 0;
    ProfileInfo::Price Award;
};
}
