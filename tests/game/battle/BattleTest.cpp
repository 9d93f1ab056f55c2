#include <gtest/gtest.h>

#include "engine/device/Log.h"
#include "game/battle/connection/BattleConnectManager.h"
#include "game/battle/connection/MatchMaker.h"
#include "game/battle/report/BattleStatisticsManager.h"
#include "game/foundation/events/EventInfo_U.h"
#include "game/hud/panels/StatTable.h"
#include "game/link/profile/ProfileSaving.h"
#include "game/startup/Loading.h"
#include "game/vehicles/base/VehicleController.h"
#include "tests/game/battle/BattleScene.h"
#include "tests/game/link/GameServerProgram.h"
#include "tests/game/link/TestServer.h"
#include "tests/game/link/Texts.h"
#include "tests/net/RoomFixture.h"

namespace {
using Disconnect::BattleConnectManager;

// Frames run as fast as they go, messages between processes take their time.
template <class Condition>
bool InBattle(const Condition& isSo, std::initializer_list<RealtimeClient*> others = {}) {
    return Until(others, [&] {
        BattleFrame();
        return isSo();
    });
}

void Hit(int victim, int attacker) {
    constexpr int deadly = 100000, shell = 0, hits = 1;
    Dispatcher::Send(EventId::TankTakesDamage, EventInfo_U({victim, deadly, attacker, shell, hits, Vec3{}}));
}

struct Battle : testing::Test, BattleScene {
    ~Battle() override {
        Realtime().OfflineMode(false);
        Frame::DestroyEverything();
    }
    Log::Record log;
};

struct BattleWithServers : TestServer, BattleScene {
    BattleWithServers() {
        answers["/battle/start"] = {R"({"status": 1, "battleId": 5})"};
        answers["/battle/events"] = {R"({"status": 1})"};
        answers["/player/log"] = {R"({"status": 1})"};
        Realtime().regions = {rooms.region};
    }
    ~BattleWithServers() override { Realtime().Disconnect(); }
    ServerProcess rooms;
};
}

// Alone against bots, and no server anywhere.
TEST_F(Battle, RunsFromTheFirstSpawnToTheWayHome) {
    GameData::battleDuration = 40;
    GameData::respawnTime = 2;
    Realtime().OfflineMode(true);
    Load();
    ASSERT_TRUE(InBattle([] { return BattleController::PlayerInBattle() && BattleController::allVehicles.size() > 1; }));
    const auto me = BattleController::MyVehicle();
    const int enemy = BattleController::allVehicles.rbegin()->first;
    ASSERT_GE(enemy, 900);
    ASSERT_TRUE(InBattle([&] { return BattleController::Vehicle(enemy)->IsAvailable(); }));

    // 1. Destroyed by a bot, back after the countdown, and revenge.
    Hit(1, enemy);
    EXPECT_FALSE(me->IsAvailable());
    EXPECT_EQ(me->statistics->deaths, 1);
    EXPECT_EQ(BattleController::LastOffender(), enemy);
    ASSERT_TRUE(InBattle([] { return StatTable::State() == StatTable::TableState::AfterDeath && StatTable::OnScreen(); }));
    ASSERT_TRUE(InBattle([&] { return me->IsAvailable(); }));
    EXPECT_FALSE(StatTable::OnScreen());
    EXPECT_EQ(me->Armor(), 480);
    ASSERT_TRUE(InBattle([&] { return BattleController::Vehicle(enemy)->IsAvailable(); }));
    Hit(enemy, 1);
    EXPECT_EQ(me->statistics->kills, 1);
    EXPECT_GT(me->statistics->score, 0);
    EXPECT_EQ(BattleController::LastOffender(), 0);

    // 2. Somebody who has left still destroys.
    ASSERT_TRUE(InBattle([&] { return BattleController::Vehicle(enemy)->IsAvailable(); }));
    Hit(enemy, 77);
    EXPECT_FALSE(BattleController::Vehicle(enemy)->IsAvailable());

    // 3. The clock ends it, the table shows how it went, its button leads home.
    ASSERT_TRUE(InBattle([] { return BattleController::IsBattleFinished(); }));
    EXPECT_NEAR(BattleController::TimeInBattleNet(), 40, 0.1);
    ASSERT_TRUE(InBattle([] { return StatTable::State() == StatTable::TableState::BattleEnd; }));
    auto& stats = BattleStatisticsManager::BattleStats();
    EXPECT_EQ(stats["ProperEndBattle"], 1);
    EXPECT_EQ(stats["Frags"], 1);
    EXPECT_GE(stats["Deaths"], 1);  // the bots went on shooting
    EXPECT_LE(StatTable::MyVehicleRank, 5);
    BattleController::ExitToHangar(true);
    EXPECT_TRUE(InBattle([] { return Loading::PreviousScene() == GameData::HangarSceneName(); }));
}

// The same battle with the real game server: what is destroyed there is paid at home.
TEST_F(Battle, PaysForWhatWasDestroyed) {
    const GameServerProgram server;
    UseKeysAsTexts({});
    UseServer(server.Address(), server.SigningKey());
    Dispatcher::Send(EventId::ProfileServerChoosed);
    ASSERT_TRUE(InBattle([] { return GameData::ServerDataReceived(); }));
    bool saved = false;
    ProfileInfo::SaveToServer({&*GameData::instance, [&](const Http::Response&, bool success) { saved = success; }});
    ASSERT_TRUE(InBattle([&] { return saved; }));
    const int silver = ProfileInfo::Silver(), experience = ProfileInfo::Experience();

    GameData::battleDuration = 10;
    ProfileInfo::FuelRequired = 1;  // what the hangar takes for this map
    GameManager::SetMainVehicle({1, ProfileInfo::InstalledVehicleUpgrades()});
    Realtime().OfflineMode(true);
    Load();
    ASSERT_TRUE(InBattle([] { return BattleController::PlayerInBattle() && BattleController::allVehicles.size() > 1; }));
    const int enemy = BattleController::allVehicles.rbegin()->first;
    ASSERT_TRUE(InBattle([&] { return BattleController::Vehicle(enemy)->IsAvailable(); }));
    Hit(enemy, 1);
    std::this_thread::sleep_for(std::chrono::milliseconds(1500));  // the server pays by the minute, and by its own clock
    ASSERT_TRUE(InBattle([] { return BattleController::IsBattleFinished(); }));
    EXPECT_TRUE(InBattle([&] { return ProfileInfo::Silver() > silver && ProfileInfo::Experience() > experience; }));
}

// The room is old, so it takes nobody any more and no list shows it. Who was in it may return.
TEST_F(BattleWithServers, ADroppedPlayerComesBackAsHeWas) {
    GameData::isBotsEnabled = false;
    TestClient other(rooms.region);
    other.applicationId = "Drovane";
    Load();
    ASSERT_TRUE(InBattle([] { return BattleController::PlayerInBattle(); }));
    const std::string room = Realtime().CurrentRoom()->name;
    other.Connect(GameManager::NetRoomVersion());
    ASSERT_TRUE(InBattle([&] { return other.IsInLobby() && !other.RoomList().empty() && other.RoomList()[0].open; }, {&other}));
    other.JoinRoom(room);
    ASSERT_TRUE(InBattle([&] { return Realtime().CurrentRoom()->players.size() == 2; }, {&other}));
    Realtime().SetRoomOpen(false);
    Realtime().SetRoomVisible(false);

    const auto before = BattleController::MyVehicle();
    before->Publish(before->KeyForScore, 35);
    before->Armor(200);
    const Vec3 place = before->object.Position();
    const float clock = BattleController::TimeInBattleNet();

    // The connection breaks.
    Realtime().backgroundTimeout = 0;
    Realtime().Paused(true);
    ASSERT_TRUE(InBattle([] { return !BattleController::PlayerInBattle(); }, {&other}));
    ASSERT_TRUE(InBattle([] { return BattleController::PlayerInBattle(); }, {&other}));
    const auto after = BattleController::MyVehicle();
    EXPECT_EQ(Realtime().CurrentRoom()->name, room);
    EXPECT_EQ(BattleController::MyPlayerId(), 3);
    EXPECT_EQ(after->statistics->score, 35);
    EXPECT_EQ(after->Armor(), 200);
    EXPECT_LT(Distance(after->object.Position(), place), 2);
    EXPECT_LT(BattleController::TimeInBattleNet(), clock + 20) << "the gap doesn't count";
    EXPECT_EQ(BattleController::allVehicles.size(), 1u);

    // Leaving on purpose is announced, so that no place is kept.
    BattleController::EndBattle(BattleController::EndBattleCause::Manually);
    ASSERT_TRUE(InBattle([&] { return other.CurrentRoom()->players.size() == 1; }, {&other}));
    EXPECT_TRUE(BattleController::IsBattleFinished());
}
