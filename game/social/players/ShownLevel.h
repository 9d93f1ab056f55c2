#pragma once

#include <algorithm>

#include "engine/net/GameRules.h"
#include "game/link/profile/ProfileOperations.h"

// The level that stands beside another player's name.
inline int ShownLevel(int experience) {
    return std::clamp(ProfileInfo::LevelForExperience(experience), 1, GameRules::highestLevel);
}
