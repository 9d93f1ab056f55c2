#pragma once

#include <string>
#include <vector>

class JsonPrefs;

// Names for bots, each given once.
class BotNames {
public:
    struct Name {
        std::string name, countryCode;
    };

    BotNames() = default;
    explicit BotNames(const JsonPrefs& prefs);  // its section "bots"

    const Name* GetName();  // a null pointer when all are taken

private:
    std::vector<Name> names;
    size_t taken = 0;
};
