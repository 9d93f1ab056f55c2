#pragma once

#include <map>
#include <optional>
#include <string>

#include "rules/BattleReport.h"

// What the local player did in the current or last battle, and in all battles. BattleStatisticsManager counts it, and the profile keeps it.
struct BattleCounters {
    static std::map<BattleCounter, int>& BattleStats();
    static std::map<std::string, int>& OverallBattleStats();
    static inline bool isRevengeDone = false;  // the player has destroyed their offender in this battle

    // The player's place in their own team, for which the game server pays. It is known at the end of the battle; players who flee and
    // teams that don't win have none.
    static constexpr int noRank = 99, rankAfterLostConnection = 100, rankOfTheInactive = 101;
    static inline int MyVehicleRank = noRank;
    static inline bool IsEnoughPlayers = false;  // the last battle had other players; set at the end of each battle

    static void ResetBattleStats();  // on the way to a battle

    // The lifetime counters.
    static void CalcOverallBattleStatistics();  // adds the last battle; call it once for each
    static void SetOverallBattleStatsDictionary(const std::string& overallBattleStatisticsJson);
    static std::string GetOverallBattleStatStringSafely(const std::string& key);
    static int CalcOverallAccuracy(int shoots, int hits);  // percent

    // The counter that a quest names; none if there isn't one. For damage, it is the damage by all weapons, as on the page after the
    // battle.
    static std::optional<int> CountedForQuest(const std::string& name);
};
