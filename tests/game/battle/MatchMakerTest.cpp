#include <gtest/gtest.h>

#include <cmath>
#include <tuple>

#include "engine/device/Log.h"
#include "engine/objects/Frame.h"
#include "engine/objects/SceneObject.h"
#include "game/battle/bonuses/BonusDispatcher.h"
#include "game/battle/bonuses/GoldRush.h"
#include "game/battle/connection/GameDataBots.h"
#include "game/battle/connection/MatchMaker.h"
#include "game/battle/connection/RoomProperties.h"
#include "game/battle/course/BattleController.h"
#include "game/battle/course/GameDataBattle.h"
#include "game/link/catalogue/GameDataCatalogues.h"
#include "game/link/catalogue/MapId.h"
#include "game/link/catalogue/VehicleInfo.h"
#include "game/link/profile/GameDataModes.h"
#include "game/link/profile/GameDataProfile.h"
#include "game/link/profile/ProfileOperations.h"
#include "game/link/profile/VehicleUpgrades.h"
#include "game/options/GameData.h"
#include "tests/net/RoomFixture.h"

using namespace Matchmaking;

namespace {
constexpr bool orCreate = true, onlyFind = false;

// The chances are weights for rooms from two levels below the vehicle's group to two above it.
MatchmakerRule Rule(int battlesLimit, std::array<int, 5> chances) {
    MatchmakerRule rule;
    rule.battlesLimit = battlesLimit;
    rule.beforeLastChance = chances[0];
    rule.lastChance = chances[1];
    rule.normalChance = chances[2];
    rule.nextChance = chances[3];
    rule.afterNextChance = chances[4];
    return rule;
}

// The options of a room that suits the player, with places that are kept for others.
RoomOptions Suitable(int keptPlaces) {
    RoomOptions options;
    options.properties = {{RoomKey::map, int(MapId::Battle_SciFiArena)},        {RoomKey::level, 3},
                          {RoomKey::mode, int(GameData::GameMode::Deathmatch)}, {RoomKey::reservedPlaces, keptPlaces},
                          {RoomKey::teams, std::vector<RoomCountryInfo>(2)},    {RoomKey::bots, 0}};
    options.lobbyProperties = {RoomKey::map,   RoomKey::level, RoomKey::mode, RoomKey::ofBeginner, RoomKey::reservedPlaces,
                               RoomKey::teams, RoomKey::bots};
    return options;
}

struct MatchMaking : testing::Test {
    Log::Record log;

    MatchMaking() {
        SceneObject::Create("GameData")->Add<GameData::GameData>();
        for (int group = 1; group <= 4; ++group) {
            auto info = Shared<VehicleInfo>::Make();
            info->id = info->vehicleGroup = group;
            GameData::vehicleInfos[group] = info;
        }
        ProfileInfo::currentVehicle = 3;
        ProfileInfo::vehicleUpgrades[3] = Shared<VehicleUpgrades>::Make(3);
        ProfileInfo::level = 9;
        ProfileInfo::accomplishedTutorials[Tutorials::battleTutorial] = true;
    }
    ~MatchMaking() override {
        Realtime().OfflineMode(false);
        Realtime().Disconnect();
        Frame::DestroyEverything();
    }
};

// Other players have opened rooms.
struct ChoiceOfRooms : MatchMaking {
    ServerProcess server;
    std::vector<std::unique_ptr<TestClient>> hosts;

    ChoiceOfRooms() {
        MatchMaker::matchmakerRules = {Rule(10, {0, 0, 1, 0, 0})};
        GameData::isBotsEnabled = false;
    }
    std::string Open(const RoomOptions& options) {
        hosts.push_back(std::make_unique<TestClient>(server.region));
        Create(*hosts.back(), options);
        return hosts.back()->CurrentRoom()->name;
    }
    bool SeesAllRooms() const {  // once the player has entered the lobby
        RealtimeClient& own = Realtime();
        own.regions = {server.region};
        own.applicationId = "tanks";  // the same as the hosts', or their rooms wouldn't be listed
        own.Connect("v1");
        return Until({&own}, [&] { return own.IsInLobby() && own.RoomList().size() == hosts.size(); });
    }
};
}

TEST_F(MatchMaking, TheRulesDrawTheLevelOfTheRoom) {
    EXPECT_EQ(MatchMaker::GetMatchmakingGroup(3), 3) << "without rules its own group";
    EXPECT_TRUE(log.Has(Log::Level::Error, "No matchmaker rules loaded"));

    MatchMaker::matchmakerRules = {Rule(10, {0, 0, 1, 0, 0}), Rule(20, {0, 1, 0, 0, 0}), Rule(30, {0, 0, 0, 0, 1})};
    MatchMaker::matchmakerRules[2].botTypeChances[-2][BotBehaviours::Agressor] = 8;  // for vehicles two groups below the room's level
    const std::pair<int, int> expected[] = {{9, 3}, {10, 2}, {19, 2}, {20, 5}, {900, 5}};
    for (const auto& [battles, level] : expected) {
        ProfileInfo::vehicleUpgrades[3]->battlesCount = battles;
        EXPECT_EQ(MatchMaker::GetMatchmakingGroup(3), level) << battles;
    }
    EXPECT_EQ(MatchMaker::botTypePriorities[BotBehaviours::Agressor], 8);

    ProfileInfo::level = GameData::playerSandboxLevel;
    EXPECT_EQ(MatchMaker::GetMatchmakingGroup(1), MatchMaker::SANDBOX_MATCHMAKING_GROUP);
    EXPECT_NE(MatchMaker::GetMatchmakingGroup(2), MatchMaker::SANDBOX_MATCHMAKING_GROUP);
    MatchMaker::matchmakerRules = {Rule(10, {0, 0, 0, 0, 0})};
    EXPECT_EQ(MatchMaker::GetMatchmakingGroup(3), 1) << "all weights 0";  // the lowest level
}

TEST_F(ChoiceOfRooms, ThePlayerGetsTheEmptiestSuitableRoom) {
    const std::string fuller = Open(Suitable(5)), emptier = Open(Suitable(2));
    // Each of these rooms has one property that doesn't suit the player.
    for (const auto& [key, value] : std::vector<std::pair<std::string, NetValue>>{
             {RoomKey::map, 3}, {RoomKey::level, 4}, {RoomKey::mode, 2}, {RoomKey::reservedPlaces, 9}, {RoomKey::level, "three"}}) {
        RoomOptions other = Suitable(0);
        other.properties[key] = value;
        Open(other);
    }
    RoomOptions closed = Suitable(0);
    closed.open = false;
    Open(closed);

    int vehicleCount;
    EXPECT_FALSE(MatchMaker::SelectNewRoom(MapId::Battle_SciFiArena, onlyFind, 3, vehicleCount));
    EXPECT_EQ(vehicleCount, -1) << "outside the lobby";
    ASSERT_TRUE(SeesAllRooms());
    EXPECT_EQ(MatchMaker::SelectNewRoom(MapId::Battle_SciFiArena, onlyFind, 3, vehicleCount), emptier);
    EXPECT_EQ(vehicleCount, 3) << "the player who has opened it, and two kept places";
    EXPECT_TRUE(log.Has(Log::Level::Error, "room has invalid parameters")) << "the level that is no number";
    EXPECT_EQ(MatchMaker::SelectNewRoom(MapId::Battle_SciFiArena, onlyFind, 2), emptier)
        << "of another level, but the player isn't alone there";

    MatchMaker::refusingRooms = {emptier};
    EXPECT_EQ(MatchMaker::SelectNewRoom(MapId::Battle_SciFiArena, onlyFind, 3), fuller);
    EXPECT_FALSE(MatchMaker::SelectExistingRoom(emptier));
}

// Such rooms let the player in, but gave them no battle.
TEST_F(ChoiceOfRooms, AfterMoreThanFiveTrapsThePlayerOpensANewRoom) {
    const std::string room = Open(Suitable(0));
    ASSERT_TRUE(SeesAllRooms());
    for (int trap = 0; trap < 6; ++trap) MatchMaker::AvoidTrap("elsewhere");
    EXPECT_FALSE(MatchMaker::SelectNewRoom(MapId::Battle_SciFiArena, onlyFind, 3));
    MatchMaker::ForgiveTraps();
    EXPECT_EQ(MatchMaker::SelectNewRoom(MapId::Battle_SciFiArena, onlyFind, 3), room);

    EXPECT_FALSE(MatchMaker::SelectNewRoom(MapId::Battle_Dome, orCreate, 3)) << "a new one is made";
    ASSERT_TRUE(Until({&Realtime()}, [] { return Realtime().CurrentRoom(); }));
    EXPECT_FALSE(Realtime().CurrentRoom()->open) << "until the game server has taken the battle";
}

// Friends who started together still meet in the beginners' room after one of them has advanced: up to level 10, with a vehicle of group 1
// or 2.
TEST_F(ChoiceOfRooms, FriendsOfBeginnersStillMeetThem) {
    RoomOptions beginners = Suitable(0);
    beginners.properties[RoomKey::level] = MatchMaker::SANDBOX_MATCHMAKING_GROUP;
    Open(beginners);
    ASSERT_TRUE(SeesAllRooms());
    MatchMaker::matchmakerRules = {Rule(10, {1, 1, 1, 0, 0})};
    GameData::isBotsEnabled = true;
    GameData::playerSandboxLevel = 10;
    for (const auto& [level, group, isTheirs] : {std::tuple(1, 1, true), {10, 1, true}, {10, 2, true}, {11, 1, false}, {10, 3, false}}) {
        ProfileInfo::level = level;
        EXPECT_EQ(MatchMaker::IsThereRoomFor(MapId::Battle_SciFiArena, group), isTheirs) << "level " << level << ", group " << group;
    }
}

// Otherwise a newcomer would fight alone when a friend with a better vehicle goes first.
TEST_F(ChoiceOfRooms, NewcomersJoinRoomsThatABeginnerHasOpened) {
    MatchMaker::matchmakerRules = {Rule(10, {0, 0, 1, 1, 0})};
    GameData::isBotsEnabled = true;
    GameData::playerSandboxLevel = 8;
    RoomOptions room = Suitable(0);
    room.properties[RoomKey::level] = 2;
    Open(room);
    room.properties[RoomKey::map] = int(MapId::Battle_Perron);
    room.properties[RoomKey::ofBeginner] = true;
    Open(room);
    ASSERT_TRUE(SeesAllRooms());
    ProfileInfo::currentVehicle = ProfileInfo::NEWBIE_VEHICLE_ID;
    ProfileInfo::level = 1;
    EXPECT_FALSE(MatchMaker::IsThereRoomFor(MapId::Battle_SciFiArena, 1));
    EXPECT_TRUE(MatchMaker::IsThereRoomFor(MapId::Battle_Perron, 1));

    ProfileInfo::level = 8;
    MatchMaker::SelectNewRoom(MapId::Battle_Dome, orCreate, 2);
    ASSERT_TRUE(Until({&Realtime()}, [] { return Realtime().CurrentRoom(); }));
    EXPECT_TRUE(RoomProperties::Here().IsOfBeginner());
}

// "fr" isn't a special country and joins the team of all others. "de" is one, and has no team here.
TEST_F(ChoiceOfRooms, InAFullRoomBotsMakeWayInTheTeamOfTheNewcomersCountry) {
    RoomOptions full = Suitable(0);
    const RoomCountryInfo russians{"ru", 5}, others{"**", 5};
    full.properties[RoomKey::teams] = std::vector{russians, others};
    full.properties[RoomKey::mode] = int(GameData::GameMode::Team);
    full.properties[RoomKey::bots] = 7;
    Open(full);
    ASSERT_TRUE(SeesAllRooms());
    GameData::isBotsEnabled = true;
    GameData::gameModes = {GameData::GameMode::Team};
    GameData::Mode(GameData::GameMode::Team);
    MatchMaker::SetSpecialCountries({"ru", "de"});
    for (const auto& [country, isOpen] : {std::pair("ru", true), {"fr", true}, {"de", false}}) {
        ProfileInfo::countryCode = country;
        EXPECT_EQ(MatchMaker::IsThereRoomFor(MapId::Battle_SciFiArena, 3), isOpen) << country;
    }
}

// A player who creates a room can write anything into its properties.
TEST_F(MatchMaking, WhateverIsWrittenARoomReadsAsOneThatCouldBe) {
    const NetValue strange[] = {{},
                                -2'000'000'000,
                                2'000'000'000,
                                1e300,
                                -1e300,
                                NAN,
                                "text",
                                NetValue::Array{},
                                std::vector<RoomCountryInfo>(1, {"xx", -9}),
                                std::vector<RoomCountryInfo>(9, {"**", 1 << 30}),
                                std::vector<Disconnect::PlayerDisconnectInfo>(99, {1, NAN, -5})};
    const auto isIn = [](double value, double least, double most) { return value >= least && value <= most; };
    const int places = GameData::maxPlayers;
    for (const NetValue& value : strange) {
        SCOPED_TRACE(value.ToString());
        NetValue::Table written;
        for (const char* key : {RoomKey::map, RoomKey::level, RoomKey::mode, RoomKey::reservedPlaces, RoomKey::teams, RoomKey::bots,
                                RoomKey::created, RoomKey::nextBonuses, RoomKey::bonuses, RoomKey::stake, RoomKey::goldLeader,
                                RoomKey::awardPermission, RoomKey::lastMaster, RoomKey::busyList})
            written[key] = value;
        const RoomProperties room(written);
        EXPECT_TRUE(isIn(room.ReservedPlaces(), 0, places));
        EXPECT_TRUE(isIn(room.Bots(), 0, places));
        EXPECT_TRUE(isIn(room.Bonuses(), 0, BonusDispatcher::MAX_BONUSES_IN_ROOM));
        EXPECT_TRUE(isIn(room.Stake(), 0, GoldRush::MAX_AWARD));
        EXPECT_TRUE(isIn(room.Created(), 0, Realtime().Time()));
        EXPECT_TRUE(isIn(room.NextBonuses(60), 0, Realtime().Time() + 60));
        EXPECT_EQ(room.Teams().size(), 2u);
        for (const auto& team : room.Teams()) EXPECT_TRUE(isIn(team.players, 0, places) && team.countryName != "xx");
        EXPECT_LE(std::ssize(room.BusyList()), places);
        for (const auto& kept : room.BusyList())
            EXPECT_TRUE(isIn(kept.ReconnectTill, -1e9, Realtime().Time() + GameData::reconnectTimeout + 1) && isIn(kept.TeamId, 0, 1));

        const RoomEntry entry{.playerCount = 1, .properties = written};
        EXPECT_TRUE(isIn(MatchMaker::TotalPlacesBusyInRoom(entry), 1, 1 + places + GameData::minBotCount))
            << "or it would seem the emptiest, and everybody would go there";
    }
}

TEST_F(MatchMaking, TeamsGetEquallyManyPlayersWheneverBotsComeBetweenThem) {
    GameData::gameModes = {GameData::GameMode::Team};
    GameData::Mode(GameData::GameMode::Team);
    Realtime().OfflineMode(true);
    MatchMaker::CreateRoom(MapId::Battle_SciFiArena, 1);

    std::array<int, 2> players{};
    for (const int id : {1, 2, 901, 3, 902, 4, 903, 5, 6}) {  // bots from 900
        auto data = Shared<TankData>::Make();
        data->playerId = id;
        data->teamId = MatchMaker::GetTeamForNewPlayer(*data);
        BattleController::vehicleData[id] = data;
        if (id < 900) ++players.at(data->teamId);
    }
    EXPECT_EQ(players[0], players[1]);
}

TEST_F(MatchMaking, TeamsAreForCountries) {
    GameData::gameModes = {GameData::GameMode::Team};
    GameData::Mode(GameData::GameMode::Team);
    GameData::maxPlayers = 4;
    GameData::minBotCount = 2;
    MatchMaker::SetSpecialCountries({"ru", "long"});  // the second is too long for a country, and ignored
    Realtime().OfflineMode(true);
    MatchMaker::CreateRoom(MapId::Battle_SciFiArena, 1);

    int next = 0;
    constexpr bool asBot = true;
    const auto join = [&](const char* country, bool bot = false) {
        auto data = Shared<TankData>::Make();
        data->playerId = ++next + (bot ? 900 : 0);
        data->country = country;
        data->teamId = MatchMaker::GetTeamForNewPlayer(*data);
        if (data->teamId >= 0) BattleController::vehicleData[data->playerId] = data;
        return data->teamId;
    };
    EXPECT_EQ(join("ru"), 0);
    EXPECT_EQ(join("ru"), 0) << "one team is that country's, the other isn't";
    EXPECT_EQ(join("ru"), -1);
    EXPECT_EQ(join("de"), 1);
    EXPECT_EQ(join("xx", asBot), 1) << "the smaller one";
    EXPECT_EQ(join("xx", asBot), 0) << "the first of two as large";
    EXPECT_EQ(join("long"), -1) << "no bot can go: the room has no more than it must";
    const auto& teams = Realtime().RoomProperty(RoomKey::teams).As<std::vector<RoomCountryInfo>>();
    EXPECT_EQ(teams[0].countryName, "ru");
    EXPECT_EQ(teams[1].countryName, "**");
}
