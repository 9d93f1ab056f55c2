#pragma once

#include <algorithm>

#include "game/link/profile/ProfileOperations.h"
#include "rules/GameRules.h"

// The level shown beside another player's name.
inline int ShownLevel(int experience) {
    return std::clamp(ProfileInfo::LevelForExperience(experience), 1, GameRules::highestLevel);
}
