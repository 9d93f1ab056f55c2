#pragma once

#include <optional>
#include <string>
#include <vector>

#include "game/progress/achievements/AchievementsIds.h"

// The rules for earning achievements, and the profile's record of them: the name of each earned achievement, and whether the game service
// has confirmed it.
namespace AchievementRecord {
void CheckForDeadAchievementIds();     // removes names that no achievement has
void CheckForCompletedAchievements();  // removes what the statistics no longer justify, and adds what they do

std::optional<AchievementsIds::Id> Named(const std::string& name);  // none unless the spelling matches exactly
std::optional<bool> IsConfirmed(const std::string& name);           // none if it isn't earned
void Confirm(const std::string& name, bool isConfirmed);
std::vector<std::string> Unconfirmed();
}
