#pragma once

#include <string>

#include "engine/base/Enum.h"
#include "game/link/profile/Price.h"

class JsonPrefs;

namespace Tanks::Models {
ENUM(WeeklyAwardsArea, World, Country, Region, Clans)

// The award for a place in the weekly tournament.
struct WeeklyAward {
    WeeklyAward(WeeklyAwardsArea area, const JsonPrefs& prefs);  // throws std::invalid_argument without a place or a price

    std::string Id;  // empty unless this player has won the award
    WeeklyAwardsArea Area;
    std::string AreaName;
    int Place = 0;
    ProfileInfo::Price Award;
};
}
