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
#include "game/link/profile/GameDataModes.h"

enum class MapId;
struct RoomEntry;
struct TankData;
struct VehicleInfo;

// Finds a battle that suits the player and, on the master, a team that suits a newcomer.
namespace Matchmaking::MatchMaker {
extern std::vector<MatchmakerRule> matchmakerRules;
extern std::set<std::string> specialCountries;  // in lower case; their players get teams of their own

extern std::set<std::string> refusingRooms;  // names of rooms that refused the player; they aren't chosen again
// A trap is a room that gave the player no battle: it never opened, or let them in but not fight. After some traps, other rooms from the
// same address are avoided, too.
void AvoidTrap(const std::string& room);
void ForgiveTraps();  // once the player has found a battle

inline constexpr const char* REGULAR_TEAM_COUNTRY_SYMBOL = "**";  // the team of all other countries
// Beginners with a vehicle of group 1 have rooms of their own, the "sandbox". 100 is no real level: it marks these rooms.
inline constexpr int SANDBOX_VEHICLE_GROUP = 1, SANDBOX_MATCHMAKING_GROUP = 100;
int MaxPlayersPerTeam();

void SetMatchmakerRules(const Json* list);
void SetSpecialCountries(std::set<std::string> countries);

// The rooms that the hangar shows on its maps. The battle then joins exactly that room.
extern std::map<GameData::GameMode, std::map<MapId, std::string>> RoomsShowedInHangar;
std::string SelectRoomOrDefault(MapId map);  // in the current mode; empty if none was found

// Returns the room to join. There is none if no room suits, or if a new one is being created: its creator is in it without joining.
// `vehicleCount` becomes the number of vehicles there, for display.
std::optional<std::string> SelectNewRoom(MapId map, bool createIfNeeded, int vehicleGroup);
std::optional<std::string> SelectNewRoom(MapId map, bool createIfNeeded, int vehicleGroup, int& vehicleCount);  // -1: not in the lobby
std::optional<std::string> SelectExistingRoom(const std::string& name);  // none if it no longer suits
std::vector<std::string> OpeningRooms(MapId map, int vehicleGroup);      // rooms that would suit and aren't open yet
bool IsThereRoomFor(MapId map, int vehicleGroup);                        // open or not, according to the latest list
bool CreateRoom(MapId map, int roomLevel);                               // returns whether the request was sent

// Returns to a battle. If its room has gone, perhaps with its server, the first player who returns recreates it, with
// places for the others.
bool ReturnToRoom(const std::string& key, MapId map, int roomLevel, const std::vector<Disconnect::PlayerDisconnectInfo>& others);

// Draws the level of the rooms for the player's next battle. It is mostly the vehicle's group. Also replaces `botTypePriorities`, the
// weights of the kinds of bots, with those for this level.
int GetMatchmakingGroup(int vehicleGroup);
extern std::map<BotBehaviours, int> botTypePriorities;
const MatchmakerRule* SelectMatchmakerRule();
int CalcGroupPriority(const MatchmakerRule& rule, int vehicleGroup, int roomLevel);
inline constexpr int farthestGroup = 2;                               // from a vehicle's own group to the room's level
bool IsOfLevel(const VehicleInfo& model, int above = farthestGroup);  // whether it is at most so many groups above this room's level

// What the lobby says about a room.
int TotalPlacesBusyInRoom(const RoomEntry& room);
int TrimmedVehicleCountInRoom(const RoomEntry& room);  // for display: there is always a place left for the player
int GetPlaceReserve(const RoomEntry& room);            // places that are kept for players who lost the connection

// Teams. In a team battle each is for one special country, or for all others.
extern std::map<int, int> givenTeams;           // by player: the teams promised here, until their vehicles come
bool IsArriving(int player);                    // in the room, but not yet in the battle
int GetTeamForNewPlayer(const TankData& data);  // -1: no place. Otherwise keeps one for the player, for which a bot may have to leave
std::array<int, 2> CountTeamMembers();
std::string GetCorrectCountryForTeam(const std::string& country);
bool IfCountryIsSpecial(const std::string& country);

// Spare: nothing calls these.
bool EmptyTeamsPresent(const std::vector<RoomCountryInfo>& teams);  // whether one has no country yet
}
