#pragma once

#include <algorithm>

#include "game/link/profile/ProfileOperations.h"

// The level that stands beside another player's name. Levels end at 50.
inline int ShownLevel(int experience) {
    return std::clamp(ProfileInfo::LevelForExperience(experience), 1, 50);
}
