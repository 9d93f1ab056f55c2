#include <algorithm>

#include "servers/gameserver/Calendar.h"
#include "servers/gameserver/Players.h"
#include "servers/gameserver/requests/Handlers.h"

// Boards, friends, clans and chat aren't built yet. These are the smallest answers that the game's pages can live with.

Json Accept(Request&) {
    return {};
}

Json TellTournament(Request& request) {
    return {{"endTime", EndOfWeek(request.now)}};
}

static Json PlayerForGame(const Request& request, const Profile& profile) {
    return {{"id", profile.id},
            {"nickName", profile.nickname},
            {"score", profile.experience},
            {"lastActiveTime", (long long)profile.lastVisit},
            {"isVip", profile.IsVip(request.now)}};
}

// A board with one row: the player's own.
static Json OwnBoard(const Request& request) {
    Json row = PlayerForGame(request, request.profile);
    row["place"] = 1;
    row["countryCode"] = request.settings.country.code;
    return Json::array({row});
}

Json TellFriends(Request& request) {
    return {{"stats", OwnBoard(request)}};
}

Json TellLeaderboards(Request& request) {
    Json areas;
    for (auto* area : {"world", "country", "region", "city"}) areas[area] = {{"name", ""}, {"leaderBoard", OwnBoard(request)}};
    areas["clans"] = {{"leaderBoard", Json::array()}};
    return {{"stats", {{"allTime", areas}, {"week", areas}}}};
}

Json TellPlayer(Request& request) {
    int id = int(request.form.Number("playerId", 1, 2000000000));
    if (!request.database.Run("SELECT 1 FROM players WHERE id = ?", id)) throw Refusal(ErrorCode::BadRequest, "no such player");
    Profile profile = LoadProfile(request.database, id);

    Json player = PlayerForGame(request, profile);
    player["experience"] = profile.experience;
    player["country"] = request.settings.country.code;
    player["region"] = "";
    player["isFriend"] = false;
    player["tanks"] = Json::array();
    for (auto& [vehicle, owned] : profile.vehicles) player["tanks"].push_back(vehicle);

    // The lifetime totals are the player's own word, kept as the game sent them.
    Json totals = ParseJson(profile.clientSettings.value("OverallBattleStatisticsJson", "{}"));
    for (auto [key, total] : {std::pair("battlesCount", "BattlesCount"),
                              {"maxKillsInARow", "MaxKillsInARow"},
                              {"totalShoots", "TotalShoots"},
                              {"totalHits", "TotalHits"},
                              {"overralAccuracy", "OverralAccuracy"},
                              {"totalFrags", "TotalFrags"},
                              {"totalMileage", "TotalMileage"},
                              {"totalDeaths", "TotalDeaths"}})
        player["battleStats"][key] = totals.value(total, 0);
    return {{"player", player}};
}

Json TellChat(Request&) {
    return {{"ban", 0}, {"messages", Json::object()}};
}

Json TellClanChat(Request&) {
    return {{"name", ""}, {"code", "clan"}, {"messages", Json::array()}, {"requests", Json::array()}};
}
