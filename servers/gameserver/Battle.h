#pragma once
#include <map>
#include <string>
#include <vector>

#include "rules/BattleReport.h"
#include "rules/BonusType.h"
#include "servers/gameserver/Json.h"
#include "servers/gameserver/Price.h"
#include "servers/gameserver/storage/Database.h"

// What the server knows about one player's battle. The game reports the battle's events in batches, and repeats a batch that got no answer.
struct Battle {
    int id = 0;
    int vehicle = 0;
    int quest = 0;                       // 0 for none
    std::string device;                  // on which the battle is played: a digest of its id
    std::string room;                    // its name on the room server
    double started = 0, reported = 0;    // Unix seconds; `reported` is the time of its last event
    double keptFrom = 0, keptUntil = 0;  // the time before a later battle that was paid first: it is still to be paid for this one

    int lastEvent = -1;  // the highest number of an event that was counted
    int kills = 0, deaths = 0, killsInARow = 0, mostKillsInARow = 0;
    int lastKiller = 0;  // a player's id, or a bot's below 0
    bool revenged = false;
    Amount experience = 0, silver = 0, gold = 0;
    Amount owedGold = 0;                 // spent in the battle out of gold that was found there, which is only paid at its end
    std::map<std::string, int> pickups;  // by the BonusType's name
    Json counters = Json::object();      // the game's own, as reported with its last event
    Json result;                         // the answer to the report of its end; null until then

    bool IsOver() const { return !result.is_null(); }
    int Pickups(BonusType type) const { return pickups.contains(ToString(type)) ? pickups.at(ToString(type)) : 0; }
    Amount Counted(BattleCounter counter) const { return counters.value(ReportedCounters().at(counter), Amount(0)); }
    Amount OfAllWeapons(BattleCounter counter) const;  // the sum, of one that each weapon has
    bool HasHit() const { return kills > 0 || OfAllWeapons(BattleCounter::Hits) > 0; }
    Amount PotWon() const;  // gold, in a gold rush

    void Start(Database& database, int player, std::string_view request);            // assigns its id
    static int FindStart(Database& database, int player, std::string_view request);  // the battle that this request started, or 0
    static Battle Load(Database& database, int player, int id);                      // throws a Refusal if the player has no such battle
    static std::vector<Battle> Unended(Database& database, int player);
    void Store(Database& database) const;
};
