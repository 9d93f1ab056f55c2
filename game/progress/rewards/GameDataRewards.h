#pragma once

#include <optional>
#include <vector>

#include "game/progress/rewards/DailyBonusInfo.h"
#include "game/progress/wheel/RoulettItemInfo.h"

class JsonPrefs;

// What the game server configures about rewards.
namespace GameData {
inline int levelUpAwardCoefficientSilver = 500;  // the award for reaching a level is this amount multiplied by that level
inline float levelUpAwardCoefficientGold = 1;    // the same for gold
inline std::optional<std::vector<DailyBonusInfo>> dailyBonusInfos;
inline std::optional<std::vector<RoulettItemInfo>> roulettItems;
inline int roulettAttemptsCount = 0;  // how often a player may spin the wheel of fortune each day

void ReadRewards(const JsonPrefs& options);
}
