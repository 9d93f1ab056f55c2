#pragma once

#include <optional>
#include <vector>

#include "game/link/requests/JsonPrefs.h"
#include "game/progress/rewards/DailyBonusInfo.h"
#include "game/progress/wheel/RoulettItemInfo.h"

// What the game server configures about rewards, leaderboards and clans.
namespace GameData {
inline int hideScoresTillLevel = 15;
inline int levelUpAwardCoefficientSilver = 500;
inline float levelUpAwardCoefficientGold = 1;
inline std::optional<std::vector<DailyBonusInfo>> dailyBonusInfos;
inline std::optional<std::vector<RoulettItemInfo>> roulettItems;
inline int roulettAttemptsCount = 0;
inline JsonPrefs tournamentAwardsJSONPrefs;
inline long long weeklyTournamentEndTime = 0;  // Unix seconds
inline int maxClanMembers = 10;

void ReadRewards(const JsonPrefs& options);
}
