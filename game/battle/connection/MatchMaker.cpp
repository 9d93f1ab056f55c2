#include "game/battle/connection/MatchMaker.h"

#include <algorithm>

#include "engine/net/RealtimeClient.h"
#include "engine/objects/Now.h"
#include "game/battle/connection/GameDataBots.h"
#include "game/battle/connection/RoomProperties.h"
#include "game/battle/course/GameDataBattle.h"
#include "game/foundation/tools/DT.h"
#include "game/foundation/tools/MiscTools.h"
#include "game/link/catalogue/GameDataCatalogues.h"
#include "game/link/catalogue/MapId.h"
#include "game/link/catalogue/VehicleInfo.h"
#include "game/link/profile/GameDataModes.h"
#include "game/link/profile/GameDataProfile.h"
#include "game/link/profile/ProfileOperations.h"
#include "game/link/profile/VehicleUpgrades.h"

namespace Matchmaking {
std::vector<MatchmakerRule> MatchMaker::matchmakerRules;
std::set<std::string> MatchMaker::specialCountries, MatchMaker::refusingRooms;
std::map<GameData::GameMode, std::map<MapId, std::string>> MatchMaker::RoomsShowedInHangar;
std::map<BotBehaviours, int> MatchMaker::botTypePriorities;

std::string MatchMaker::SelectRoomOrDefault(MapId map) {
    return RoomsShowedInHangar[GameData::Mode()][map];
}

void MatchMaker::SetMatchmakerRules(const Json* list) {
    if (!list) return DT::LogError("No matchmaker rules loaded!");
    matchmakerRules.clear();
    for (const Json& rule : *list) matchmakerRules.push_back(MatchmakerRule::FromDictionary(rule));
}

// ---- The level of the room

// Chosen by how many battles the player has fought with this vehicle. The last rule covers all higher numbers.
const MatchmakerRule* MatchMaker::SelectMatchmakerRule() {
    if (matchmakerRules.empty()) return nullptr;
    const auto upgrades = ProfileInfo::InstalledVehicleUpgrades();
    const int battles = upgrades ? upgrades->battlesCount : 0;
    for (const MatchmakerRule& rule : matchmakerRules)
        if (rule.battlesLimit > battles) return &rule;
    return &matchmakerRules.back();
}

// The rule calls the level of the vehicle's own group "normal", the one below it "last" and the one above it "next".
int MatchMaker::CalcGroupPriority(const MatchmakerRule& rule, int vehicleGroup, int roomLevel) {
    switch (roomLevel - vehicleGroup) {
        case -2:
            return rule.beforeLastChance;
        case -1:
            return rule.lastChance;
        case 0:
            return rule.normalChance;
        case 1:
            return rule.nextChance;
        case 2:
            return rule.afterNextChance;
        default:
            return 0;
    }
}

// Beginners have a low level. A newcomer, ProfileInfo::IsNewbie, is in their first few battles and still has the first vehicle.
static bool IsBeginner() {
    return ProfileInfo::Level() <= GameData::playerSandboxLevel;
}

static void TakeBots(const MatchmakerRule& rule, int groupMinusLevel) {
    if (const auto chances = rule.botTypeChances.find(groupMinusLevel); chances != rule.botTypeChances.end())
        MatchMaker::botTypePriorities = chances->second;
}

int MatchMaker::GetMatchmakingGroup(int vehicleGroup) {
    const MatchmakerRule* rule = SelectMatchmakerRule();
    if (!rule) {
        DT::LogError("No matchmaker rules loaded: the vehicle's own group {0} decides", vehicleGroup);
        return vehicleGroup;
    }

    // 1. Beginners fight among themselves. Newcomers, whose shots count double, meet the bots of a room two levels above their vehicle.
    if (vehicleGroup == SANDBOX_VEHICLE_GROUP && IsBeginner()) {
        TakeBots(*rule, ProfileInfo::IsNewbie() ? -2 : 0);
        return SANDBOX_MATCHMAKING_GROUP;
    }

    // 2. Draw among the levels from 1 to two above the highest group.
    int highestGroup = 0;
    for (const auto& [id, info] : GameData::vehicleInfos)
        if (!info->isComingSoon) highestGroup = std::max(highestGroup, info->vehicleGroup);
    std::vector<int> weights;
    for (int level = 1; level <= highestGroup + 2; ++level) weights.push_back(CalcGroupPriority(*rule, vehicleGroup, level));
    const int roomLevel = MiscTools::GetRandomIndex(weights) + 1;

    // 3. Choose the bots that go with this level.
    TakeBots(*rule, vehicleGroup - roomLevel);
    return roomLevel;
}

// The highest vehicle group that a room admits if vehicles may be `above` groups over its level. Every device refuses higher ones.
// Beginners' rooms admit one group above their own at most.
static int HighestGroup(int roomLevel, int above) {
    using namespace MatchMaker;
    return roomLevel == SANDBOX_MATCHMAKING_GROUP ? SANDBOX_VEHICLE_GROUP + std::min(above, 1) : roomLevel + above;
}

// A battle with people is better than one with only bots, so any room will do whose level could be drawn for this vehicle. Beginners still
// meet if one of them already has a better vehicle: for that player, beginners' rooms count as level 1, and newcomers also join other rooms
// that a beginner has opened. Without bots any battle is better than none.
static bool MayFightIn(const RoomProperties& room, int vehicleGroup) {
    if (!GameData::isBotsEnabled) return true;
    int roomLevel = room.Level();
    if (vehicleGroup > HighestGroup(roomLevel, MatchMaker::farthestGroup)) return false;
    if (roomLevel == MatchMaker::SANDBOX_MATCHMAKING_GROUP) {
        if (!IsBeginner()) return false;
        roomLevel = MatchMaker::SANDBOX_VEHICLE_GROUP;
    } else if (IsBeginner() && ProfileInfo::IsNewbie() && !room.IsOfBeginner()) {
        return false;
    }
    const MatchmakerRule* rule = MatchMaker::SelectMatchmakerRule();
    return rule ? MatchMaker::CalcGroupPriority(*rule, vehicleGroup, roomLevel) > 0 : roomLevel == vehicleGroup;
}

// Players choose rooms by their level, and nobody may bring a vehicle that is far above it: beginners wouldn't survive its first
// shot. Where no bots fill the room, any battle is better than none, and the tutorial lends players a better vehicle. A room without
// a level admits all.
bool MatchMaker::IsOfLevel(const VehicleInfo& model, int above) {
    const int level = RoomProperties::Here().Level();
    if (!GameData::isBotsEnabled || level <= 0 || ProfileInfo::IsBattleTutorial()) return true;
    return model.vehicleGroup <= HighestGroup(level, above);
}

// ---- The room

namespace {
RoomProperties Of(const RoomEntry& room) {
    return RoomProperties(room.properties);
}

bool AdmitsCountry(const RoomCountryInfo& team, const std::string& country) {
    return team.IsShared() || team.countryName == country;
}

std::string MyCountry() {
    return MatchMaker::GetCorrectCountryForTeam(ProfileInfo::CountryCode());
}

// There must be a team for the player's country. If it is full, a bot makes way.
bool RoomIsOpenForMe(const RoomEntry& room) {
    if (Of(room).Mode() == GameData::GameMode::Deathmatch) return true;
    const bool doBotsMakeWay = Of(room).Bots() > GameData::minBotCount;
    return std::ranges::any_of(Of(room).Teams(), [&](const RoomCountryInfo& team) {
        return AdmitsCountry(team, MyCountry()) && (doBotsMakeWay || team.players < MatchMaker::MaxPlayersPerTeam());
    });
}

std::map<int, int> trapsOfHost;  // how often rooms from an address have trapped the player
int traps = 0;                   // the same for all addresses together
double forgivenAt = 0;           // real time

int HostOf(const RoomEntry& room) {
    const auto found = room.properties.find(ServerRoomKey::host);
    const int* host = found == room.properties.end() ? nullptr : found->second.Get<int>();
    return host ? *host : 0;
}

// An honest room can fail, too: two players want the last place, or the master has a bad connection. So an address is avoided only after
// more than `usual` such rooms. Somebody with many addresses could go on forever, so after more than `usual` in all, one room is enough to
// avoid its address. After more than `most`, no room is chosen and the player creates a new one.
bool Refuses(const RoomEntry& room) {
    constexpr int usual = 3, most = 5;
    if (MatchMaker::refusingRooms.contains(room.name)) return true;
    if (Now::realTime > forgivenAt) return false;
    const auto ofHost = trapsOfHost.find(HostOf(room));
    return traps > most || (ofHost != trapsOfHost.end() && (traps > usual || ofHost->second > usual));
}

bool Suits(const RoomEntry& room, MapId map) {
    return Of(room).Map() == int(map) && !Refuses(room) && Of(room).Mode() == GameData::Mode() &&
           MatchMaker::TotalPlacesBusyInRoom(room) < GameData::maxPlayers && RoomIsOpenForMe(room);
}

// Returns the emptiest room first.
std::vector<const RoomEntry*> RoomsFor(MapId map, int vehicleGroup) {
    std::vector<const RoomEntry*> rooms;
    for (const RoomEntry& room : Realtime().RoomList())
        if (!Of(room).AreComplete())
            DT::LogError("Matchmaker.SelectRoom(): room has invalid parameters. Skipping.");
        else if (Suits(room, map) && MayFightIn(Of(room), vehicleGroup))
            rooms.push_back(&room);
    std::ranges::stable_sort(rooms, {}, [](const RoomEntry* room) { return MatchMaker::TotalPlacesBusyInRoom(*room); });
    return rooms;
}

// The room with the lowest result is the best. In a team battle the player's team should be the smaller one.
int CalcCountryMajorityForRoom(const RoomEntry& room, const std::string& country) {
    if (!GameData::IsTeamMode()) return MatchMaker::TotalPlacesBusyInRoom(room);
    int mine = GameData::maxPlayers, others = 0;
    for (const RoomCountryInfo& team : Of(room).Teams())
        if (AdmitsCountry(team, country))
            mine = std::min(mine, team.players);
        else
            others = std::max(others, team.players);
    return mine - others;
}

const RoomEntry* GetBestRoomFromMatched(const std::vector<const RoomEntry*>& rooms) {
    if (rooms.empty()) return nullptr;
    const std::string country = MyCountry();
    return *std::ranges::min_element(rooms, {}, [&](const RoomEntry* room) { return CalcCountryMajorityForRoom(*room, country); });
}
}

// Traps are forgotten after a while: whoever made them may have gone, and others may play from the same address.
void MatchMaker::AvoidTrap(const std::string& name) {
    constexpr double remembered = 120;  // seconds
    if (Now::realTime > forgivenAt) ForgiveTraps();
    forgivenAt = Now::realTime + remembered;
    refusingRooms.insert(name);
    ++traps;
    const auto& rooms = Realtime().RoomList();
    if (const auto room = std::ranges::find(rooms, name, &RoomEntry::name); room != rooms.end() && HostOf(*room) != 0)
        ++trapsOfHost[HostOf(*room)];
}

void MatchMaker::ForgiveTraps() {
    trapsOfHost.clear();
    traps = 0;
}

int MatchMaker::GetPlaceReserve(const RoomEntry& room) {
    return Of(room).ReservedPlaces();
}

// Bots make way for players until only the minimum number is left.
int MatchMaker::TotalPlacesBusyInRoom(const RoomEntry& room) {
    return room.playerCount + GetPlaceReserve(room) + (GameData::isBotsEnabled ? GameData::minBotCount : 0);
}

int MatchMaker::TrimmedVehicleCountInRoom(const RoomEntry& room) {
    return std::min(room.playerCount + GetPlaceReserve(room) + Of(room).Bots(), GameData::maxPlayers - 1);
}

// The hangar chose this room by map and level, which never change. What is checked here may have changed since.
std::optional<std::string> MatchMaker::SelectExistingRoom(const std::string& name) {
    for (const RoomEntry& room : Realtime().RoomList()) {
        if (room.name != name) continue;
        const bool suits =
            room.open && !Refuses(room) && Of(room).Mode() == GameData::Mode() && TotalPlacesBusyInRoom(room) < GameData::maxPlayers;
        return suits ? std::optional(name) : std::nullopt;
    }
    return {};
}

// Rooms that are closed because their battle is old aren't in the list.
std::vector<std::string> MatchMaker::OpeningRooms(MapId map, int vehicleGroup) {
    std::vector<std::string> names;
    for (const RoomEntry* room : RoomsFor(map, vehicleGroup))
        if (!room->open) names.push_back(room->name);
    return names;
}

bool MatchMaker::IsThereRoomFor(MapId map, int vehicleGroup) {
    return !RoomsFor(map, vehicleGroup).empty();
}

std::optional<std::string> MatchMaker::SelectNewRoom(MapId map, bool createIfNeeded, int vehicleGroup, int& vehicleCount) {
    vehicleCount = -1;
    if (!Realtime().IsInLobby()) return {};

    // 1. Rooms that would take the player, by their level.
    std::map<int, std::vector<const RoomEntry*>> byLevel;
    for (const RoomEntry* room : RoomsFor(map, vehicleGroup))
        if (room->open) byLevel[Of(*room).Level()].push_back(room);

    // 2. The best room of the level drawn now, otherwise of another level, or a new room.
    const int roomLevel = GetMatchmakingGroup(vehicleGroup);
    const RoomEntry* best = GetBestRoomFromMatched(byLevel[roomLevel]);
    for (const auto& [level, others] : byLevel)
        if (!best) best = GetBestRoomFromMatched(others);
    if (best) {
        vehicleCount = TrimmedVehicleCountInRoom(*best);
        return best->name;
    }
    vehicleCount = 0;
    if (createIfNeeded) CreateRoom(map, roomLevel);
    return {};
}

std::optional<std::string> MatchMaker::SelectNewRoom(MapId map, bool createIfNeeded, int vehicleGroup) {
    int vehicleCount;
    return SelectNewRoom(map, createIfNeeded, vehicleGroup, vehicleCount);
}

// The room's properties hold everything that its players agree on.
static RoomOptions OptionsOf(MapId map, int roomLevel) {
    RoomOptions options;
    options.mostPlayers = GameData::maxPlayers;
    options.properties = {
        {RoomKey::map, int(map)},
        {RoomKey::level, roomLevel},
        {RoomKey::mode, int(GameData::Mode())},
        {RoomKey::ofBeginner, IsBeginner()},
        {RoomKey::reservedPlaces, 0},
        {RoomKey::teams, std::vector<RoomCountryInfo>(2)},
        {RoomKey::bots, 0},
        {RoomKey::created, Realtime().Time()},
        {RoomKey::nextBonuses, 0.0},
        {RoomKey::bonuses, 0},
        {RoomKey::always1, 1},  // spare: nobody reads it
        {RoomKey::stake, 0},
        {RoomKey::goldLeader, 0},
        {RoomKey::awardPermission, false},
        {RoomKey::lastMaster, -1},
        {RoomKey::back, double(GameData::reconnectTimeout)},
    };
    options.lobbyProperties = {RoomKey::map,   RoomKey::level, RoomKey::mode, RoomKey::ofBeginner, RoomKey::reservedPlaces,
                               RoomKey::teams, RoomKey::bots};
    // Players other than the master may write these.
    options.openProperties = {RoomKey::stake, RoomKey::goldLeader};
    return options;
}

// The room stays closed until the game server has accepted the battle.
bool MatchMaker::CreateRoom(MapId map, int roomLevel) {
    RoomOptions options = OptionsOf(map, roomLevel);
    options.open = false;
    return Realtime().CreateRoom(options);
}

bool MatchMaker::ReturnToRoom(const std::string& key, MapId map, int roomLevel,
                              const std::vector<Disconnect::PlayerDisconnectInfo>& others) {
    RoomOptions options = OptionsOf(map, roomLevel);
    options.properties[RoomKey::again] = key;
    options.properties[RoomKey::reservedPlaces] = int(others.size());
    if (!others.empty()) options.properties[RoomKey::busyList] = others;
    return Realtime().CreateRoom(options);
}
}
