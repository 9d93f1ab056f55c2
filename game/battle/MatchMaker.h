#pragma once

#include <set>
#include <string>
#include <vector>

#include "game/battle/MatchmakerRule.h"

// Finds the battle that suits a player.
namespace Matchmaking::MatchMaker {
extern std::vector<MatchmakerRule> matchmakerRules;
extern std::set<std::string> specialCountries;  // in lower case; their players get teams of their own

void SetMatchmakerRules(const Json* list);
void SetSpecialCountries(std::set<std::string> countries);
}
