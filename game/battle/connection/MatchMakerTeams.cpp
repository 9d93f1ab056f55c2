#include <algorithm>

#include "engine/net/RealtimeClient.h"
#include "game/battle/connection/BattleConnectManager.h"
#include "game/battle/connection/MatchMaker.h"
#include "game/battle/connection/RoomProperties.h"
#include "game/battle/course/BattleController.h"
#include "game/bots/population/BotDispatcher.h"
#include "game/options/GameData.h"
#include "game/peers/Peer.h"

// The master's choice of a team for whoever comes into the room.
namespace Matchmaking {
std::map<int, int> MatchMaker::givenTeams;

namespace {
constexpr size_t longestCountry = 2;  // that the room's property can hold
using Countries = std::vector<RoomCountryInfo>;

// What other devices have written may be any number.
int TeamIndex(int teamId) {
    return teamId == 0 ? 0 : 1;
}

// A bot goes when there are more than the room must have.
bool KickBotFromTeam(int team) {
    if (RoomProperties::Here().Bots() <= GameData::minBotCount) return false;
    for (const auto& [id, data] : BattleController::vehicleData)
        if (BotDispatcher::IsBotId(id) && data->teamId == team && !BotDispatcher::IsLeaving(id)) {
            BotDispatcher::RemoveBot(BattleController::Vehicle(id));
            return true;
        }
    return false;
}

// If both are as large, it is the one with more bots, since they make way.
int SmallerTeam(const std::array<int, 2>& counts) {
    if (counts[0] != counts[1]) return counts[1] < counts[0] ? 1 : 0;
    std::array<int, 2> bots{};
    for (const auto& [id, data] : BattleController::vehicleData)
        if (BotDispatcher::IsBotId(id) && !BotDispatcher::IsLeaving(id)) ++bots[TeamIndex(data->teamId)];
    return bots[1] > bots[0] ? 1 : 0;
}

// -1: there is no place for him.
int ChooseTeam(const TankData& data) {
    if (!GameData::IsTeamMode()) return 0;

    // 1. Who comes back after a lost connection returns to his team.
    const auto& connection = Disconnect::BattleConnectManager::Instance;
    if (const auto* kept = connection ? connection->GetDisconnectInfoForPlayer(data.profileId) : nullptr) return TeamIndex(kept->TeamId);
    const bool isOwnReturn = connection && !connection->FirstConnect && data.playerId == Realtime().LocalPlayerNumber();
    if (isOwnReturn) return TeamIndex(data.teamId);  // nobody keeps a place for the master himself

    // A player who asks again gets the same answer, or each time another bot would go.
    if (const auto given = MatchMaker::givenTeams.find(data.playerId); given != MatchMaker::givenTeams.end()) return given->second;

    // 2. A bot goes to the smaller team. If both are as large, it is the first: who is alone with bots is there.
    const auto counts = MatchMaker::CountTeamMembers();
    if (BotDispatcher::IsBotId(data.playerId)) return counts[1] < counts[0] ? 1 : 0;

    // 3. A player goes to a team that is his country's, or nobody's yet (`IsShared`). Those of a special country all go to one, the others
    // to the smaller one if both are for them.
    const int smaller = SmallerTeam(counts);
    const std::string country = MatchMaker::GetCorrectCountryForTeam(data.country);
    const Countries teams = RoomProperties::Here().Teams();
    const auto isForHim = [&](int team) { return teams[team].IsShared() || teams[team].countryName == country; };
    const auto makePlace = [&](int team) { return counts[team] < MatchMaker::MaxPlayersPerTeam() || KickBotFromTeam(team); };
    const auto promise = [&](int team) { return MatchMaker::givenTeams[data.playerId] = team; };
    if (MatchMaker::IfCountryIsSpecial(data.country)) {
        const int team = isForHim(0) ? 0 : 1;
        return isForHim(team) && makePlace(team) ? promise(team) : -1;
    }
    for (int team : {smaller, 1 - smaller})
        if (isForHim(team) && makePlace(team)) return promise(team);
    return -1;
}
}

int MatchMaker::MaxPlayersPerTeam() {
    return GameData::maxPlayers / 2;
}

// A longer name than the room's property can hold shares the team of all other countries.
void MatchMaker::SetSpecialCountries(std::set<std::string> countries) {
    std::erase_if(countries, [](const std::string& country) { return country.size() > longestCountry; });
    specialCountries = std::move(countries);
}

bool MatchMaker::EmptyTeamsPresent(const Countries& teams) {
    return teams.size() < 2 || std::ranges::any_of(teams, &RoomCountryInfo::IsShared);
}

bool MatchMaker::IfCountryIsSpecial(const std::string& country) {
    return specialCountries.contains(country);
}

std::string MatchMaker::GetCorrectCountryForTeam(const std::string& country) {
    if (!GameData::IsTeamMode()) return {};
    return IfCountryIsSpecial(country) ? country : REGULAR_TEAM_COUNTRY_SYMBOL;
}

// The first player in a team settles for which country it is.
int MatchMaker::GetTeamForNewPlayer(const TankData& data) {
    const int team = ChooseTeam(data);
    if (team < 0 || !GameData::IsTeamMode() || BotDispatcher::IsBotId(data.playerId)) return team;
    Countries teams = RoomProperties::Here().Teams();
    if (teams[team].IsShared()) {
        teams[team].countryName = GetCorrectCountryForTeam(data.country);
        Realtime().SetRoomProperties({{RoomKey::teams, teams}});
    }
    return team;
}

// Who enters the room and never comes into the battle would keep a place for ever.
bool MatchMaker::IsArriving(int player) {
    constexpr double longestLoading = 30;  // seconds
    const Room* room = Realtime().CurrentRoom();
    return room && room->players.contains(player) && !BattleController::vehicleData.contains(player) &&
           Peer::SecondsSinceEntry(player) < longestLoading;
}

// With the places that are kept for dropped players, and those that were promised.
std::array<int, 2> MatchMaker::CountTeamMembers() {
    std::array<int, 2> counts{};
    for (const auto& [id, data] : BattleController::vehicleData)
        if (!BotDispatcher::IsLeaving(id)) ++counts[TeamIndex(data->teamId)];
    for (const auto& player : RoomProperties::Here().BusyList()) ++counts[TeamIndex(player.TeamId)];
    for (const auto& [player, team] : givenTeams)
        if (IsArriving(player)) ++counts[team];
    return counts;
}
}
