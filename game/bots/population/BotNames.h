#pragma once

#include <deque>
#include <optional>
#include <string>

class JsonPrefs;

struct BotName {
    std::string Name;
    std::string Country;  // its code in lower case
};

// Names for bots. They are given in turn, so that one returns only after all the others.
class BotNames {
public:
    static constexpr const char* noCountry = "xx";

    BotNames() = default;
    explicit BotNames(const JsonPrefs& prefs);  // the section "bots" of the game server's answer, shuffled
    explicit BotNames(std::deque<BotName> names) : names(std::move(names)) {}
    static BotNames GetDummyNames();  // numbered, for the tutorial and for want of others

    std::optional<BotName> GetName(bool uniqueForBattle);  // empty when there are no names, or all are borne in this battle
    static bool CheckBotNameForUnique(const std::string& name);

private:
    std::deque<BotName> names;  // the next one first
};
