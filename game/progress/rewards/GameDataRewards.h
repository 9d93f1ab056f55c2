#pragma once

#include <optional>
#include <vector>

#include "game/link/requests/JsonPrefs.h"
#include "game/progress/rewards/DailyBonusInfo.h"
#include "game/progress/wheel/RoulettItemInfo.h"

// What the game server configures about rewards, leaderboards and clans.
namespace GameData {
inline int hideScoresTillLevel = 15;             // up to this level, the leaderboard box is closed at first
inline int levelUpAwardCoefficientSilver = 500;  // the award for reaching a level is this amount multiplied by that level
inline float levelUpAwardCoefficientGold = 1;    // the same for gold
inline std::optional<std::vector<DailyBonusInfo>> dailyBonusInfos;
inline std::optional<std::vector<RoulettItemInfo>> roulettItems;
inline int roulettAttemptsCount = 0;  // how often a player may spin the wheel of fortune each day
inline JsonPrefs tournamentAwardsJSONPrefs;
inline long long weeklyTournamentEndTime = 0;  // Unix seconds
inline int maxClanMembers = 10;

void ReadRewards(const JsonPrefs& options);
}
