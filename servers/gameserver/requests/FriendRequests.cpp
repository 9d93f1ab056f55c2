#include <algorithm>
#include <set>

#include "servers/gameserver/Battle.h"
#include "servers/gameserver/Players.h"
#include "servers/gameserver/community/Cards.h"
#include "servers/gameserver/community/Clan.h"
#include "servers/gameserver/community/Countries.h"
#include "servers/gameserver/requests/Handlers.h"

// A friend is a player that another one follows; nobody is asked for consent.

int OtherPlayer(const Request& request) {
    int player = int(request.form.Number("playerId", 1, 2000000000));
    if (player == request.profile.id || !request.database.Run("SELECT 1 FROM cards WHERE player = ?", player))
        throw Refusal("no other player has this id");
    return player;
}

// Adds the player's friends in a network who play this game. A player who isn't linked to a network can't look people up by their ids.
static void AddNetworkFriends(const Request& request, std::set<int>& players) {
    if (!request.profile.IsLinked() || !request.form.Has("friends")) return;
    const std::string& network = request.form.Text("social", 20);
    Json uids = ParseJson(request.form.Text("friends", 200000));
    int left = request.catalogue.community.mostFriends;
    for (auto uid = uids.begin(); uid != uids.end() && left-- > 0; ++uid) {
        if (!uid->is_string()) continue;
        if (auto row = request.database.Run("SELECT player FROM links WHERE network = ? AND uid = ?", network, uid->get<std::string>()))
            players.insert(int(row.Number(0)));
    }
}

Json TellFriends(Request& request) {
    std::set<int> players = {request.profile.id};
    for (auto row = request.database.Run("SELECT friend FROM friends WHERE player = ?", request.profile.id); row; row.Next())
        players.insert(int(row.Number(0)));
    AddNetworkFriends(request, players);

    Cards cards(request);
    std::vector<Json> rows;
    for (int player : players) rows.push_back(cards.Row(player, /*place=*/0));
    std::ranges::stable_sort(rows, std::greater(), [](const Json& row) { return row["score"].get<int>(); });
    for (size_t i = 0; i < rows.size(); i++) rows[i]["place"] = i + 1;
    return {{"stats", rows}};
}

Json AddFriend(Request& request) {
    int player = request.profile.id;
    request.database.Run("INSERT OR IGNORE INTO friends (player, friend) VALUES (?, ?)", player, OtherPlayer(request));
    if (request.database.Run("SELECT count(*) FROM friends WHERE player = ?", player).Number(0) > request.catalogue.community.mostFriends)
        throw Refusal("the list of friends is full");  // the exception also takes back the new one
    return TellFriends(request);
}

Json RemoveFriend(Request& request) {
    request.database.Run("DELETE FROM friends WHERE player = ? AND friend = ?", request.profile.id, OtherPlayer(request));
    return TellFriends(request);
}

Json TellPlayer(Request& request) {
    int id = int(request.form.Number("playerId", 1, 2000000000));
    Json player = Cards(request).Player(id);
    Profile profile = LoadProfile(request.database, id);
    player["experience"] = profile.experience;
    for (const Area& area : {CountryOf(profile, request.settings), request.settings.region})
        if (area.IsKnown() && !profile.HidesFlag()) player[area.key] = area.name;
    player["isFriend"] = bool(request.database.Run("SELECT 1 FROM friends WHERE player = ? AND friend = ?", request.profile.id, id));
    if (request.form.Has("room")) {  // a vehicle in battle says whose it is, and the game asks whether that player is really there
        const std::string& room = request.form.Text("room", 100);
        const bool isThere = std::ranges::any_of(Battle::Unended(request.database, id),
                                                 [&](const Battle& battle) { return !room.empty() && battle.room == room; });
        const int clan = Clan::Of(request.database, id);
        player["isInRoom"] = isThere;
        player["isClanmate"] = isThere && clan && clan == Clan::Of(request.database, request.profile.id);
    }
    player["tanks"] = Json::array();
    for (auto& [vehicle, owned] : profile.vehicles) player["tanks"].push_back(vehicle);

    Json totals = profile.Totals();
    for (auto [key, total] : {std::pair("battlesCount", "BattlesCount"),
                              {"maxKillsInARow", "MaxKillsInARow"},
                              {"totalShoots", "TotalShoots"},
                              {"totalHits", "TotalHits"},
                              {"overralAccuracy", "OverralAccuracy"},
                              {"totalShootsSaclos", "TotalShoots_SACLOS"},
                              {"totalHitsSaclos", "TotalHits_SACLOS"},
                              {"overralAccuracySaclos", "OverralAccuracy_SACLOS"},
                              {"totalFrags", "TotalFrags"},
                              {"totalMileage", "TotalMileage"},
                              {"totalDeaths", "TotalDeaths"}})
        player["battleStats"][key] = totals.value(total, 0);
    return {{"player", player}};
}
