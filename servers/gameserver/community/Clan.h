#pragma once
#include <algorithm>
#include <string>
#include <vector>

class Database;
struct Request;

constexpr int clanLevel = 4;  // from which players may found or join a clan; the texts serverErrCode_5002 and 5003 name it

// The game counts in 32 bits, which a clan may outgrow.
inline int ScoreForGame(long long score) {
    return int(std::min(score, 2000000000LL));
}

struct Application {
    int id = 0, player = 0;
    long long time = 0;
};

struct Clan {
    int id = 0;
    std::string name, slogan, emblem;
    int commander = 0, members = 0;

    std::vector<Application> Applications(Database& database) const;  // at most twenty

    static Clan Load(Database& database, int id);                   // throws a Refusal if there is none
    static int Of(Database& database, int player);                  // 0 for none
    static int Named(Database& database, const std::string& name);  // in any letter case; 0 for none
};

Clan OwnClan(const Request& request);  // throws a Refusal if the player has none

// What the request's player does, in the game or on a page. These throw a Refusal if the player may not do it.
void FoundClan(Request& request, const std::string& name, const std::string& slogan, const std::string& emblem);
void ApplyToClan(Request& request, int clan);
void DecideApplication(Request& request, int application, bool approved);
void LeaveClan(Request& request);  // the longest-serving member replaces a commander; when the last member leaves, the clan ends
void RemoveFromClan(Request& request, int player);
