#include "game/battle/MatchMaker.h"

#include "engine/device/Log.h"

std::vector<Matchmaking::MatchmakerRule> Matchmaking::MatchMaker::matchmakerRules;
std::set<std::string> Matchmaking::MatchMaker::specialCountries;

void Matchmaking::MatchMaker::SetMatchmakerRules(const Json* list) {
    if (!list) return Log::Error("No matchmaker rules loaded!");
    matchmakerRules.clear();
    for (const Json& rule : *list) matchmakerRules.push_back(MatchmakerRule::FromDictionary(rule));
}

void Matchmaking::MatchMaker::SetSpecialCountries(std::set<std::string> countries) {
    specialCountries = std::move(countries);
}
