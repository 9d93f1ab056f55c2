#pragma once

#include <array>
#include <map>
#include <optional>
#include <set>
#include <string>
#include <vector>

#include "game/battle/connection/MatchmakerRule.h"
#include "game/battle/connection/PlayerDisconnectInfo.h"
#include "game/battle/connection/RoomCountryInfo.h"

enum class MapId;
struct RoomEntry;
struct TankData;
struct VehicleInfo;

// Finds the battle that suits a player, and on the master the team that suits a newcomer.
namespace Matchmaking::MatchMaker {
extern std::vector<MatchmakerRule> matchmakerRules;
extern std::set<std::string> specialCountries;  // in lower case; their players get teams of their own

extern std::set<std::string> refusingRooms;  // by name: they didn't take the player, so they aren't chosen again
// For a room that let him in and gave him no battle. After some of these, other rooms made at the same address aren't chosen either.
void AvoidTrap(const std::string& room);
void ForgiveTraps();  // when he has found a battle

inline constexpr const char* REGULAR_TEAM_COUNTRY_SYMBOL = "**";  // the team of all other countries
inline constexpr int SANDBOX_VEHICLE_GROUP = 1, SANDBOX_MATCHMAKING_GROUP = 100;
int MaxPlayersPerTeam();

void SetMatchmakerRules(const Json* list);
void SetSpecialCountries(std::set<std::string> countries);

// The room to join; none when there is none, or when one is being made: who makes a room is in it without joining. `vehicleCount` becomes
// the number of vehicles there, to be shown to the player.
std::optional<std::string> SelectNewRoom(MapId map, bool createIfNeeded, int vehicleGroup);
std::optional<std::string> SelectNewRoom(MapId map, bool createIfNeeded, int vehicleGroup, int& vehicleCount);  // -1: not in the lobby
std::optional<std::string> SelectExistingRoom(const std::string& name);  // none when it no longer suits
std::vector<std::string> OpeningRooms(MapId map, int vehicleGroup);      // rooms that would suit and aren't open yet
bool IsThereRoomFor(MapId map, int vehicleGroup);                        // open or not, by the last list
bool CreateRoom(MapId map, int roomLevel);                               // whether the room server took the request

// Back into a battle. If its room has gone, as with its server, whoever comes first makes it anew, with places for the others.
bool ReturnToRoom(const std::string& key, MapId map, int roomLevel, const std::vector<Disconnect::PlayerDisconnectInfo>& others);

// The level of the rooms in which the player is to fight this time: drawn, mostly his vehicle's group.
int GetMatchmakingGroup(int vehicleGroup);
const MatchmakerRule* SelectMatchmakerRule();
int CalcGroupPriority(const MatchmakerRule& rule, int vehicleGroup, int roomLevel);
inline constexpr int farthestGroup = 2;                               // from a vehicle's own group to the room's level
bool IsOfLevel(const VehicleInfo& model, int above = farthestGroup);  // it is at most so many groups above this room's level

// What the lobby tells of a room.
int TotalPlacesBusyInRoom(const RoomEntry& room);
int TrimmedVehicleCountInRoom(const RoomEntry& room);  // to be shown to the player: there is always a place left for him
int GetPlaceReserve(const RoomEntry& room);            // places that are kept for dropped players

// Teams. In a team battle each is for one special country, or for all others.
extern std::map<int, int> givenTeams;           // by player; what he was promised here, before his vehicle comes
bool IsArriving(int player);                    // in the room, and not in the battle yet
int GetTeamForNewPlayer(const TankData& data);  // -1: no place
std::array<int, 2> CountTeamMembers();
std::string GetCorrectCountryForTeam(const std::string& country);
bool IfCountryIsSpecial(const std::string& country);

// Spare: nothing calls these.
bool EmptyTeamsPresent(const std::vector<RoomCountryInfo>& teams);  // one is for no country yet
}
