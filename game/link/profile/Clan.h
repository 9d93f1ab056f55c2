#pragma once

#include <string>

class JsonPrefs;

namespace Tanks::Models {
struct Clan {
    int id = 0;
    std::string name, slogan;
    std::string image;         // its emblem's sprite
    int place = 0, score = 0;  // on the clans' leaderboard
    int membersCount = 0;

    static Clan Create(const JsonPrefs& prefs);
    bool operator==(const Clan& other) const { return id == other.id; }
    std::string ToString() const;
};
}
