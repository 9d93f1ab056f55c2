#include "servers/gameserver/Battle.h"

#include <algorithm>

#include "rules/GameRules.h"
#include "servers/gameserver/Refusal.h"

Amount Battle::OfAllWeapons(BattleCounter counter) const {
    Amount sum = 0;
    for (const CountedWeapon weapon : countedWeapons) sum += Counted(OfWeapon(counter, weapon));
    return sum;
}

// The pot can be picked up and lost again, so what counts is the gold that the game has counted beyond single coins.
Amount Battle::PotWon() const {
    if (!Pickups(BonusType::GoldRush)) return 0;
    return std::clamp(Counted(BattleCounter::EarnedGold) - gold, Amount(0), Amount(GameRules::fullPot));
}

void Battle::Start(Database& database, int player, std::string_view request) {
    database.Run("INSERT INTO battles (player, request, battle) VALUES (?, ?, '')", player, request);
    id = int(database.LastId());
    Store(database);

    // Three battles are kept for late reports: first those that haven't ended yet, then the newest.
    database.Run(R"(DELETE FROM battles WHERE player = ?1 AND id NOT IN (SELECT id FROM battles WHERE player = ?1
                    ORDER BY iif(json_valid(battle), battle ->> '$.result' IS NULL, 0) DESC, id DESC LIMIT 3))",
                 player);
}

int Battle::FindStart(Database& database, int player, std::string_view request) {
    auto row = database.Run("SELECT id FROM battles WHERE player = ? AND request = ?", player, request);
    return row ? int(row.Number(0)) : 0;
}

void Battle::Store(Database& database) const {
    Json json = {{"vehicle", vehicle},
                 {"quest", quest},
                 {"lastKiller", lastKiller},
                 {"revenged", revenged},
                 {"device", device},
                 {"room", room},
                 {"started", started},
                 {"reported", reported},
                 {"keptFrom", keptFrom},
                 {"keptUntil", keptUntil},
                 {"counters", counters},
                 {"lastEvent", lastEvent},
                 {"kills", kills},
                 {"deaths", deaths},
                 {"killsInARow", killsInARow},
                 {"mostKillsInARow", mostKillsInARow},
                 {"experience", experience},
                 {"silver", silver},
                 {"gold", gold},
                 {"owedGold", owedGold},
                 {"pickups", pickups},
                 {"result", result}};
    database.Run("UPDATE battles SET battle = ? WHERE id = ?", json.dump(), id);
}

static Battle FromStored(int id, std::string_view text) {
    const Json json = ParseJson(text);
    Battle battle;
    battle.id = id;
    battle.vehicle = json.at("vehicle");
    battle.started = json.at("started");
    battle.quest = json.value("quest", 0);
    battle.lastKiller = json.value("lastKiller", 0);
    battle.revenged = json.value("revenged", false);
    battle.device = json.value("device", "");
    battle.room = json.value("room", "");
    battle.reported = json.value("reported", battle.started);
    battle.keptFrom = json.value("keptFrom", 0.0);
    battle.keptUntil = json.value("keptUntil", 0.0);
    battle.counters = json.value("counters", battle.counters);
    battle.lastEvent = json.value("lastEvent", -1);
    if (const auto all = json.find("events"); all != json.end() && !all->empty())
        battle.lastEvent = all->back();  // older servers kept the numbers of all events
    battle.kills = json.at("kills");
    battle.deaths = json.at("deaths");
    battle.killsInARow = json.at("killsInARow");
    battle.mostKillsInARow = json.at("mostKillsInARow");
    battle.experience = json.at("experience");
    battle.silver = json.at("silver");
    battle.gold = json.at("gold");
    battle.owedGold = std::max(json.at("owedGold").get<Amount>(), Amount(0));  // below 0, it would pay out gold
    battle.pickups = json.at("pickups").get<std::map<std::string, int>>();
    battle.result = json.at("result");
    return battle;
}

Battle Battle::Load(Database& database, int player, int id) {
    auto row = database.Run("SELECT battle FROM battles WHERE id = ? AND player = ?", id, player);
    if (!row) throw Refusal("the player has no such battle");
    try {
        return FromStored(id, row.Text(0));
    } catch (const Json::exception&) {
        throw database.Damage("battle " + std::to_string(id));
    }
}

std::vector<Battle> Battle::Unended(Database& database, int player) {
    std::vector<Battle> battles;
    for (auto row = database.Run("SELECT id FROM battles WHERE player = ? ORDER BY id", player); row; row.Next())
        if (Battle battle = Load(database, player, int(row.Number(0))); !battle.IsOver()) battles.push_back(std::move(battle));
    return battles;
}
