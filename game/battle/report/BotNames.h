#pragma once

#include <deque>
#include <optional>
#include <string>

class JsonPrefs;

struct BotName {
    std::string Name;
    std::string Country;  // the country's code in lower case
};

// Names for bots. They are used in turn, so that a name only returns after all the others.
class BotNames {
public:
    static constexpr const char* noCountry = "xx";

    BotNames() = default;
    explicit BotNames(const JsonPrefs& prefs);  // from the section "bots" of the game server's answer, shuffled
    explicit BotNames(std::deque<BotName> names) : names(std::move(names)) {}
    static BotNames GetDummyNames();  // numbered names, for the tutorial and when there are no others

    std::optional<BotName> GetName(bool uniqueForBattle);  // empty if there are no names, or all are in use in this battle
    static bool CheckBotNameForUnique(const std::string& name);

private:
    std::deque<BotName> names;  // the next one first
};
