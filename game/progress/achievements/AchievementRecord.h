#pragma once

#include <optional>
#include <string>
#include <vector>

#include "game/progress/achievements/AchievementsIds.h"

// The rules of the achievements, and the profile's record of them: each earned one by its name, with whether the game service has
// confirmed it.
namespace AchievementRecord {
void CheckForDeadAchievementIds();     // strikes out names that are no achievement's
void CheckForCompletedAchievements();  // strikes out what the statistics no longer bear out, and adds what they do

std::optional<AchievementsIds::Id> Named(const std::string& name);  // none unless it is spelt exactly so
std::optional<bool> IsConfirmed(const std::string& name);           // none when it isn't earned
void Confirm(const std::string& name, bool isConfirmed);
std::vector<std::string> Unconfirmed();
}
