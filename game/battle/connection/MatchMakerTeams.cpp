#include <algorithm>

#include "engine/net/RealtimeClient.h"
#include "game/battle/connection/BattleConnectManager.h"
#include "game/battle/connection/GameDataBots.h"
#include "game/battle/connection/MatchMaker.h"
#include "game/battle/connection/RoomProperties.h"
#include "game/battle/course/BattleController.h"
#include "game/battle/course/GameDataBattle.h"
#include "game/battle/course/PlayerIds.h"
#include "game/link/profile/GameDataModes.h"
#include "game/peers/Peer.h"

// The master chooses a team for everybody who enters the room.
namespace Matchmaking {
std::map<int, int> MatchMaker::givenTeams;

namespace {
constexpr size_t longestCountry = 2;  // that the room's property can hold
using Countries = std::vector<RoomCountryInfo>;

// Other devices may have written any number.
int TeamIndex(int teamId) {
    return teamId == 0 ? 0 : 1;
}

bool IsBotThatStays(int id) {
    return PlayerIds::IsBotId(id) && !BattleController::IsLeaving(id);
}

// Removes a bot if there are more than the room must have. They are counted here, because the room's property doesn't yet include one that
// has just come.
bool KickBotFromTeam(int team) {
    const auto bots = std::ranges::count_if(BattleController::vehicleData, [](const auto& one) { return IsBotThatStays(one.first); });
    if (bots <= GameData::minBotCount) return false;
    for (const auto& [id, data] : BattleController::vehicleData)
        if (IsBotThatStays(id) && data->teamId == team) {
            BattleController::RemoveBot(BattleController::Vehicle(id));
            return true;
        }
    return false;
}

// The team with fewer players. Bots count only if both have as many, because bots make way for players and join the smaller team.
int SmallerTeam(const std::array<int, 2>& counts) {
    auto players = counts;
    for (const auto& [id, data] : BattleController::vehicleData)
        if (IsBotThatStays(id)) --players[TeamIndex(data->teamId)];
    const auto& sizes = players[0] == players[1] ? counts : players;
    return sizes[1] < sizes[0] ? 1 : 0;
}

// Returns -1 if there is no place.
int ChooseTeam(const TankData& data) {
    if (!GameData::IsTeamMode()) return 0;

    // 1. Players who come back after a lost connection return to their team.
    const auto& connection = Disconnect::BattleConnectManager::Instance;
    if (const auto* kept = connection ? connection->GetDisconnectInfoForPlayer(data.profileId) : nullptr) return TeamIndex(kept->TeamId);
    const bool isOwnReturn = connection && !connection->FirstConnect && data.playerId == Realtime().LocalPlayerNumber();
    // The kept places are only those of other players. So a player who comes back as the master keeps the team that their device remembers.
    if (isOwnReturn) return TeamIndex(data.teamId);

    // A player who asks again gets the same answer. Otherwise another bot would be removed each time.
    if (const auto given = MatchMaker::givenTeams.find(data.playerId); given != MatchMaker::givenTeams.end()) return given->second;

    // 2. A bot joins the smaller team. If both have the same size, it joins the first, so that a player alone with bots gets the extra
    // teammate.
    const auto counts = MatchMaker::CountTeamMembers();
    if (PlayerIds::IsBotId(data.playerId)) return counts[1] < counts[0] ? 1 : 0;

    // 3. A player joins a team of their country, or one without a country yet (`IsShared`). Players from a special country all join the
    // same team. All others join the smaller team if both admit them.
    const int smaller = SmallerTeam(counts);
    const std::string country = MatchMaker::GetCorrectCountryForTeam(data.country);
    const Countries teams = RoomProperties::Here().Teams();
    const auto isOpen = [&](int team) { return teams[team].IsShared() || teams[team].countryName == country; };
    const auto makePlace = [&](int team) { return counts[team] < MatchMaker::MaxPlayersPerTeam() || KickBotFromTeam(team); };
    const auto promise = [&](int team) { return MatchMaker::givenTeams[data.playerId] = team; };
    if (MatchMaker::IfCountryIsSpecial(data.country)) {
        const int team = isOpen(0) ? 0 : 1;
        return isOpen(team) && makePlace(team) ? promise(team) : -1;
    }
    for (int team : {smaller, 1 - smaller})
        if (isOpen(team) && makePlace(team)) return promise(team);
    return -1;
}
}

int MatchMaker::MaxPlayersPerTeam() {
    return GameData::maxPlayers / 2;
}

// Countries whose name is too long for the room's property share the team of all other countries.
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

// The first player in a team decides its country.
int MatchMaker::GetTeamForNewPlayer(const TankData& data) {
    const int team = ChooseTeam(data);
    if (team < 0 || !GameData::IsTeamMode() || PlayerIds::IsBotId(data.playerId)) return team;
    Countries teams = RoomProperties::Here().Teams();
    if (teams[team].IsShared()) {
        teams[team].countryName = GetCorrectCountryForTeam(data.country);
        Realtime().SetRoomProperties({{RoomKey::teams, teams}});
    }
    return team;
}

// A player who enters the room but never the battle must not keep a place forever.
bool MatchMaker::IsArriving(int player) {
    constexpr double longestLoading = 30;  // seconds
    const Room* room = Realtime().CurrentRoom();
    return room && room->players.contains(player) && !BattleController::vehicleData.contains(player) &&
           Peer::SecondsSinceEntry(player) < longestLoading;
}

// Includes the places kept for players who lost the connection and those promised to new ones.
std::array<int, 2> MatchMaker::CountTeamMembers() {
    std::array<int, 2> counts{};
    for (const auto& [id, data] : BattleController::vehicleData)
        if (!BattleController::IsLeaving(id)) ++counts[TeamIndex(data->teamId)];
    for (const auto& player : RoomProperties::Here().BusyList()) ++counts[TeamIndex(player.TeamId)];
    for (const auto& [player, team] : givenTeams)
        if (IsArriving(player)) ++counts[team];
    return counts;
}
}
