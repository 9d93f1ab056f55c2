#include <gtest/gtest.h>

#include "engine/device/Device.h"
#include "engine/device/UnexpectedErrors.h"
#include "engine/net/UdpSocket.h"
#include "engine/objects/Scenes.h"
#include "engine/sprites/ClickableItem.h"
#include "engine/sprites/TextMesh.h"
#include "game/battle/bonuses/BonusDispatcher.h"
#include "game/battle/bonuses/BonusItem.h"
#include "game/battle/bonuses/BonusPoints.h"
#include "game/battle/bonuses/GoldRush.h"
#include "game/battle/connection/BattleConnectManager.h"
#include "game/battle/connection/Clanmate.h"
#include "game/battle/connection/LostBattle.h"
#include "game/battle/connection/MatchMaker.h"
#include "game/battle/connection/RoomProperties.h"
#include "game/battle/course/BattleEvents.h"
#include "game/battle/course/ScoreCounter.h"
#include "game/battle/course/SpawnPoints.h"
#include "game/battle/course/TankDataOf.h"
#include "game/battle/report/BattleStatisticsManager.h"
#include "game/battle/report/KeptReports.h"
#include "game/bots/population/BotDispatcher.h"
#include "game/foundation/events/EventInfo_IE.h"
#include "game/foundation/events/EventInfo_U.h"
#include "game/foundation/tools/Format.h"
#include "game/hud/panels/StatTable.h"
#include "game/link/profile/ProfileSaving.h"
#include "game/peers/Peer.h"
#include "game/shop/consumables/ConsumableInfo.h"
#include "game/social/clans/Clan.h"
#include "game/startup/Loading.h"
#include "game/startup/MessageBox.h"
#include "game/vehicles/base/VehicleController.h"
#include "game/vehicles/shells/Hits.h"
#include "tests/game/battle/BattleWithServers.h"
#include "tests/game/battle/Guest.h"
#include "tests/game/link/GameServerProgram.h"

namespace {
using Disconnect::BattleConnectManager;
using Disconnect::PlayerDisconnectInfo;

void Hit(int victim, int attacker) {
    constexpr int deadly = 100000, shell = 0, hits = 1;
    Dispatcher::Send(EventId::TankTakesDamage, TakenHit{victim, deadly, attacker, GunShellInfo::ShellType(shell), hits});
}

struct Battle : testing::Test, BattleScene {
    ~Battle() override {
        Realtime().OfflineMode(false);
        Frame::DestroyEverything();
    }
};

bool GoesHome() {
    return Scenes::ActiveName() == "LoadingScene";
}

// The connection to a battle of two has just dropped.
struct WayBack : BattleWithServers {
    void SetUp() override {
        GameData::isBotsEnabled = false;
        ASSERT_NO_FATAL_FAILURE(BeginWith(other));
        room = Realtime().CurrentRoom()->name;
        Dispatcher::Subscribe(EventId::NetDisconnectWithCause,
                              {&*box, [this](EventId, EventInfo* info) { causes += info->As<EventInfo_S>()->str1; }});
        Realtime().Disconnect();
        ASSERT_EQ(Shown(), Localizer::GetText("PhotonReconnect"));
    }

    void NobodyAnswers() { Realtime().regions[0].port = silent.Port(); }
    std::string Shown() const { return MessageBox::IsShown() ? std::string(box->textMesh->text) : "nothing"; }

    // Why it has ended, and what the player is told, in messages that he can close.
    void ExpectEnd(const std::string& cause, std::initializer_list<const char*> messages) {
        EXPECT_EQ(causes, cause);
        for (const char* key : messages) {
            EXPECT_EQ(Shown(), Localizer::GetText(key));
            box->OnButtonPushed(SceneObject::Create("btnOk")->Add<ClickableItem>());
        }
        EXPECT_EQ(Shown(), "nothing");
    }

    TestClient other{rooms.region};
    const UdpSocket silent{UdpAddress::Of("127.0.0.1", 0), 1};
    Ref<MessageBox> box = MessageBox::Instance;
    std::string room, causes;
};
}

// Alone against bots, and no server anywhere.
TEST_F(Battle, RunsFromTheFirstSpawnToTheWayHome) {
    GameData::battleDuration = 40;
    GameData::respawnTime = 2;
    ProfileInfo::playerName = "Anna, 7";
    Realtime().OfflineMode(true);
    Load();
    ASSERT_TRUE(InBattle([] { return BattleController::PlayerInBattle() && BattleController::allVehicles.size() > 1; }));
    const auto me = BattleController::MyVehicle();
    EXPECT_EQ(me->statistics->playerName, "Anna, 7");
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
    EXPECT_TRUE(InBattle(GoesHome));
}

// The same battle with the real game server: what is destroyed there is paid at home.
TEST_F(Battle, PaysForWhatWasDestroyed) {
    const GameServerProgram server;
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
    ASSERT_NO_FATAL_FAILURE(BeginWith(other));
    const std::string room = Realtime().CurrentRoom()->name;
    Realtime().SetRoomOpen(false);
    Realtime().SetRoomVisible(false);

    const auto before = BattleController::MyVehicle();
    before->Publish("sc", 35);
    before->Armor(200);
    const Vec3 place = before->object.Position();
    const float clock = BattleController::TimeInBattleNet();

    // The connection breaks.
    Realtime().backgroundTimeout = 0;
    Realtime().Paused(true);
    ASSERT_TRUE(InBattle([] { return !BattleController::PlayerInBattle(); }, {&other}));
    EXPECT_EQ(BattleStatisticsManager::BattleStats()["EarnedExperience"], 35) << "also if he never comes back";
    ASSERT_TRUE(InBattle([] { return BattleController::PlayerInBattle(); }, {&other}));
    const auto after = BattleController::MyVehicle();
    EXPECT_EQ(Realtime().CurrentRoom()->name, room);
    EXPECT_EQ(BattleController::MyPlayerId(), 3);
    EXPECT_EQ(after->statistics->score, 35);
    EXPECT_EQ(after->Armor(), 200);
    EXPECT_LT(Distance(after->object.Position(), place), 2);
    EXPECT_LT(BattleController::TimeInBattleNet(), clock + 20) << "the gap doesn't count";
    EXPECT_EQ(BattleController::allVehicles.size(), 1u);
    EXPECT_FALSE(BattleConnectManager::Instance->GetStoredValue<DisconnectCause>("DisconnectCause")) << "a later drop has its own";

    // Leaving on purpose is announced, so that no place is kept.
    BattleController::EndBattle(BattleController::EndBattleCause::Manually);
    ASSERT_TRUE(InBattle([&] { return other.CurrentRoom()->players.size() == 1; }, {&other}));
    EXPECT_TRUE(BattleController::IsBattleFinished());
}

// No device makes a vehicle that is far above the level of its room, and his own is one of them.
TEST_F(BattleWithServers, WhoseGameHasCrashedReturnsOnlyWithAVehicleOfThatGroup) {
    Load();
    ASSERT_TRUE(InBattle([] { return BattleController::PlayerInBattle(); }));
    const auto map = static_cast<MapId>(RoomProperties::Here().Map());
    const int group = GameManager::vehicleGroup;
    for (const int other : {0, 3}) {
        GameManager::vehicleGroup = group;
        LostBattle::Remember();
        GameManager::vehicleGroup += other;
        EXPECT_EQ(LostBattle::TakeWayBack(map).room, other ? "" : Realtime().CurrentRoom()->name);
    }
}

TEST_F(Battle, NobodyAppearsInAnOpponentsGunshot) {
    constexpr float gunsReach = 60;
    GameData::isBotsEnabled = false;
    Realtime().OfflineMode(true);
    Load();
    ASSERT_TRUE(InBattle([] { return BattleController::PlayerInBattle(); }));
    const auto me = BattleController::MyVehicle();
    for (const auto& waiting : std::vector(SpawnPoints::instance->Points[0])) {
        me->object.Position(waiting->Position());
        const auto point = SpawnPoints::instance->GetRandomPoint(0);
        EXPECT_GT(Distance(point->Position(), waiting->Position()), gunsReach);
        ASSERT_TRUE(InBattle([end = Now::time + SpawnPoints::SPAWN_POINT_CD] { return Now::time > end; }));
    }

    // Where all points are in gunshot, as far from him as can be.
    float aside = SpawnPoints::CHECK_RADIUS;
    for (const auto& point : SpawnPoints::instance->Points[0]) point->Position(me->object.Position() + Vec3::Right * (aside += 2));
    ASSERT_LT(aside, SpawnPoints::GUNSHOT);
    EXPECT_EQ(SpawnPoints::instance->GetRandomPoint(0), SpawnPoints::instance->Points[0].back());
}

// Another has made a room, and the player looks for a battle.
struct RoomOfAnother : BattleWithServers {
    void Begin(GameData::GameMode mode, bool open, bool withBots = false) {
        GameData::isBotsEnabled = withBots;
        GameData::gameModes = {mode};
        GameData::Mode(mode);
        other.applicationId = "Drovane";
        other.Connect(GameManager::NetRoomVersion());
        ASSERT_TRUE(Until({&other}, [&] { return other.IsInLobby(); }));
        RoomOptions options;
        options.open = open;
        options.properties = {{"mp", 2},
                              {"lv", Matchmaking::MatchMaker::SANDBOX_MATCHMAKING_GROUP},
                              {"gm", static_cast<int>(mode)},
                              {"ct", created},
                              {"cntr", std::vector<Matchmaking::RoomCountryInfo>(2)}};
        options.lobbyProperties = {"mp", "lv", "gm", "cntr"};
        other.CreateRoom(options);
        ASSERT_TRUE(Until({&other}, [&] { return other.CurrentRoom(); }));
        room = other.CurrentRoom()->name;
        Load();
    }
    // With time for news from the servers, while the game's own clock runs ahead.
    template <class Condition>
    bool InSlowBattle(const Condition& isSo) {
        return InBattle(
            [&] {
                std::this_thread::sleep_for(std::chrono::milliseconds(2));
                return isSo();
            },
            {&other});
    }
    bool HasCome() const { return other.CurrentRoom()->players.size() == 2; }
    void GiveTeam(int team) {
        other.RaiseEvent(Dispatcher::DISPATCHER_EVENT_CODE,
                         Dispatcher::NetEventAdapter{EventId::TakeYourTeamId, std::make_shared<EventInfo_I>(team)});
    }

    TestClient other{rooms.region};
    std::string room;
    double created = 1e9;  // counts as now
};

TEST_F(RoomOfAnother, WhoseMasterGivesNoTeamIsLeftForABattle) {
    ASSERT_NO_FATAL_FAILURE(Begin(GameData::GameMode::Team, true));
    ASSERT_TRUE(InBattle([&] { return HasCome(); }, {&other}));
    ASSERT_TRUE(InBattle(GoesHome, {&other}));
    EXPECT_TRUE(log.Has(Log::Level::Warning, "Another battle is looked for: NoResponseFromMaster"));
    Load();  // as the loading scene does
    EXPECT_TRUE(InBattle([&] { return BattleController::PlayerInBattle() && Realtime().CurrentRoom()->name != room; }, {&other}));
}

// He has driven since he began, and a slow device hears of that before it can show him.
TEST_F(RoomOfAnother, IsEnteredOutOfHisGunshot) {
    ASSERT_NO_FATAL_FAILURE(Begin(GameData::GameMode::Deathmatch, true));
    auto& points = SpawnPoints::instance->Points[0];
    const Vec3 began = points.back()->Position(), now = began + Vec3::Right * 300;
    for (const auto& point : points)
        if (point != points.back()) point->Position(now + Vec3::Right * (SpawnPoints::CHECK_RADIUS + 1));

    TankData his = TankDataOf(GameData::vehicleInfos.at(1)->baseParams);
    his.playerId = 1;
    his.profileId = 8;
    const ViewId view = other.AllocateViewId();
    other.Call(BattleController::Instance->NetView()->Id(), "VehicleSpawn",
               {GameManager::vehicleTemplateName, began, Quat{}, view, his, 0, 1}, true);
    const NetValue::Array states(1, NetValue::Array{now, Quat{}, Vec3{}, true, 0.f});
    ASSERT_TRUE(InSlowBattle([&] {
        other.SendState(view, states);
        std::this_thread::sleep_for(std::chrono::milliseconds(30));
        return BattleController::PlayerInBattle();
    }));
    EXPECT_LT(Distance(BattleController::MyVehicle()->object.Position(), began), 30);
}

// Another battle would cost him fuel again.
TEST_F(RoomOfAnother, KeepsWhomItsFormerMasterHasGivenATeam) {
    ASSERT_NO_FATAL_FAILURE(Begin(GameData::GameMode::Team, true));
    TestClient next{rooms.region};
    next.applicationId = "Drovane";
    next.Connect(GameManager::NetRoomVersion());
    ASSERT_TRUE(Until({&other, &next}, [&] { return next.IsInLobby(); }));
    next.JoinRoom(room);
    ASSERT_TRUE(InBattle([&] { return other.CurrentRoom()->players.size() == 3; }, {&other, &next}));
    GiveTeam(1);
    other.Disconnect();
    ASSERT_TRUE(InBattle([] { return BattleController::PlayerInBattle() || GoesHome(); }, {&next}));
    ASSERT_FALSE(GoesHome());
    EXPECT_TRUE(next.IsMaster());
    EXPECT_EQ(Realtime().CurrentRoom()->name, room);
    EXPECT_EQ(BattleController::MyPlayerTeamId(), 1);
}

TEST_F(RoomOfAnother, TellsWhatThoseWonWhoLeftBeforeThePlayerCame) {
    Realtime().longestWay = 0.3;
    created = 0.1;
    ASSERT_NO_FATAL_FAILURE(Begin(GameData::GameMode::Team, true));
    ASSERT_TRUE(InSlowBattle([&] { return HasCome(); }));
    other.SetRoomProperties({{"gone", NetValue::Array{300, 20}}});
    GiveTeam(1);
    const auto areTold = [](int mine, int enemies) {
        return std::pair(ScoreCounter::FriendTeamScore, ScoreCounter::EnemyTeamScore) == std::pair(mine, enemies);
    };
    EXPECT_TRUE(InSlowBattle([&] { return areTold(20, 300); }));
    other.SetRoomProperties({{"gone", NetValue::Array{9'000'000, 20}}});
    EXPECT_TRUE(InSlowBattle([] { return ScoreCounter::EnemyTeamScore > 300; }));
    EXPECT_LT(ScoreCounter::EnemyTeamScore, 900'000) << "more than anybody can have won";
}

TEST_F(RoomOfAnother, IsFreeOfHisLiesOnceHeHasGone) {
    ASSERT_NO_FATAL_FAILURE(Begin(GameData::GameMode::Team, true));
    ASSERT_TRUE(InSlowBattle([&] { return HasCome(); }));
    std::vector<PlayerDisconnectInfo> kept(20, {66, 1e9f, 0});
    for (size_t i = 0; i < kept.size(); i += 2) kept[i].TeamId = 1;
    other.SetRoomProperties({{"bs", kept}, {"rp", 20}, {"bc", 1000}});
    other.Disconnect();
    ASSERT_TRUE(InSlowBattle([] { return BattleController::PlayerInBattle(); })) << "he was asked for a team";
    const auto left = Realtime().RoomProperty("bs").As<std::vector<PlayerDisconnectInfo>>();
    EXPECT_LT(std::ssize(left), GameData::maxPlayers);
    EXPECT_LT(left[0].ReconnectTill, Realtime().Time() + GameData::reconnectTimeout + 1);
    EXPECT_LT(Realtime().RoomProperty("bc").As<int>(), 1000);
}

TEST_F(RoomOfAnother, InWhichNobodyFightsIsLeftForABattle) {
    ASSERT_NO_FATAL_FAILURE(Begin(GameData::GameMode::Deathmatch, true, true));
    ASSERT_TRUE(InSlowBattle([&] { return HasCome(); }));
    GiveTeam(1);
    ASSERT_TRUE(InBattle([] { return BattleController::PlayerInBattle(); }, {&other}));
    EXPECT_EQ(BattleController::MyPlayerTeamId(), 0) << "the only one in a deathmatch";
    ASSERT_EQ(Realtime().CurrentRoom()->name, room);
    ASSERT_TRUE(InBattle([&] { return BattleController::PlayerInBattle() && Realtime().CurrentRoom()->name != room; }, {&other}));
    EXPECT_TRUE(InBattle([&] { return BattleController::allVehicles.size() > 1; }, {&other}));
}

// Several may have fallen to him within moments.
TEST_F(RoomOfAnother, KeepsThePointsFromBeforeThePlayerCame) {
    ASSERT_NO_FATAL_FAILURE(Begin(GameData::GameMode::Deathmatch, true));
    other.SetPlayerProperties({{"sc", 300}});
    ASSERT_TRUE(InSlowBattle([] { return BattleController::PlayerInBattle(); }));
    TankData his = *BattleController::MyVehicle()->data;
    his.playerId = 1;
    his.profileId = 8;
    other.Call(BattleController::Instance->NetView()->Id(), "VehicleSpawn",
               {GameManager::vehicleTemplateName, Vec3{0, 50, 0}, Quat{}, other.AllocateViewId(), his, 0, 1});
    ASSERT_TRUE(InSlowBattle([] { return BattleController::Vehicle(1) && BattleController::Vehicle(1)->IsInitialized(); }));
    EXPECT_EQ(BattleController::Vehicle(1)->statistics->score, 300);

    // What he hasn't told by then he can't have got there.
    Pass(61);
    other.SetPlayerProperties({{"sc", 9000}});
    ASSERT_TRUE(InSlowBattle([] { return Realtime().CurrentRoom()->players.at(1).properties.at("sc").As<int>() == 9000; }));
    EXPECT_EQ(BattleController::Vehicle(1)->statistics->score, 300);
}

// What he has made of the battle ends with him, and meanwhile he troubles nobody.
TEST_F(RoomOfAnother, WhoseMasterIsHostileIsStillABattle) {
    using enum BattleController::BattleEvent;
    using Effect = VehicleEffect;
    ASSERT_NO_FATAL_FAILURE(Begin(GameData::GameMode::Deathmatch, true));
    ASSERT_TRUE(InSlowBattle([] { return BattleController::PlayerInBattle(); }));
    const auto me = BattleController::MyVehicle();
    const auto model = GameData::vehicleInfos.at(1);
    const auto raise = [&](BattleController::BattleEvent code, const NetValue::Table& content) {
        other.RaiseEvent(static_cast<uint8_t>(code), content);
    };
    const auto send = [&](EventId id, EventInfo&& info) {
        other.RaiseEvent(Dispatcher::DISPATCHER_EVENT_CODE, Dispatcher::NetEventAdapter{id, {std::shared_ptr<void>(), &info}});
    };

    // 1. Traps wherever the player is.
    for (int i = 0; i < 5; ++i) {
        const NetValue::Array trap{"Bonus_Landmine", me->object.Position(), true, BonusInfo{.pointIndex = 1}};
        raise(BonusSpawn, {{"bonusPhotonId", other.AllocateSceneViewId()}, {"data", trap}});
        send(EventId::ItemTaken, TakenItem{BonusType::Landmine, 0, me->data->playerId});
    }

    // 2. A bot that nothing can hurt.
    const ViewId view = other.AllocateSceneViewId();
    TankData bot = *me->data;
    bot.playerId = view + BotDispatcher::DEFAULT_BOT_ID;
    const NetValue::Array data{model->TemplateNameBot(), bot, 0, 1e9, model->id, Vec3{0, 50, 0}, Quat{}};
    raise(BotSpawn, {{"botPhotonId", view}, {"data", data}});
    const auto made = [&] { return BattleController::Vehicle(bot.playerId); };
    ASSERT_TRUE(InSlowBattle([&] { return made() && made()->IsInitialized(); }));
    EXPECT_EQ(me->MaxSpeedPure(), 110);
    EXPECT_TRUE(BonusDispatcher::BonusItems().empty());
    const std::string number = std::to_string(bot.playerId);
    other.SetRoomProperties({{"bttdr" + number, 0.f}, {"btsp" + number, 1.f}});
    send(EventId::TankEffectApply,
         EventInfo_IE(bot.playerId, Effect(1, Effect::ParameterType::TakenDamageRatio, Effect::ModifierType::Fixed, 0, 1e6f, other.Time(),
                                           BonusType::Consumable, IEIcon::None, 0)));
    ASSERT_TRUE(InSlowBattle([&] { return made()->MaxSpeedPure() == 1; }));

    // 3. More points than there are for a bot that only falls over.
    TankData his = *me->data;
    his.playerId = his.profileId = 1;
    other.Call(BattleController::Instance->NetView()->Id(), "VehicleSpawn",
               {GameManager::vehicleTemplateName, Vec3{0, 50, 0}, Quat{}, other.AllocateViewId(), his, 0, 1});
    ASSERT_TRUE(InSlowBattle([] { return BattleController::Vehicle(1) && BattleController::Vehicle(1)->IsInitialized(); }));
    const auto score = [] { return BattleController::Vehicle(1)->statistics->score; };
    other.SetPlayerProperties({{"sc", 9'000'000}});
    ASSERT_TRUE(InSlowBattle([&] { return score() > 0; }));
    const int before = score();
    send(EventId::TankKilled, Kill{bot.playerId, 1});
    ASSERT_TRUE(InSlowBattle([late = Now::time + 0.5] { return Now::time > late; }));
    EXPECT_LE(score(), before + BonusDispatcher::ExperienceBonusAmount(made(), BattleController::Vehicle(1), true));

    other.Disconnect();
    ASSERT_TRUE(InSlowBattle([&] { return Realtime().IsMaster() && made()->MaxSpeedPure() == 110; }));
    EXPECT_EQ(made()->TakenDamageRatio(), 1);
}

// His line is cut, and the others notice it only seconds later.
TEST_F(RoomOfAnother, WhatItsMasterCanGiveNobodyAnyMoreTheNextOneGives) {
    ASSERT_NO_FATAL_FAILURE(Begin(GameData::GameMode::Deathmatch, true));
    ASSERT_TRUE(InSlowBattle([] { return BattleController::PlayerInBattle(); }));
    const int silver = ProfileInfo::Silver();
    const NetValue::Array data{"Bonus_Silver", BattleController::MyVehicle()->object.Position(), false,
                               BonusInfo{.amount = 120, .ownerId = 1}};
    other.RaiseEvent(static_cast<uint8_t>(BattleController::BattleEvent::BonusSpawn),
                     NetValue::Table{{"bonusPhotonId", other.AllocateSceneViewId()}, {"data", data}});
    const auto& items = BonusDispatcher::BonusItems();
    ASSERT_TRUE(InSlowBattle([&] { return !items.empty() && items.front()->IsTaken(); }));
    EXPECT_EQ(ProfileInfo::Silver(), silver);
    other.Disconnect();
    EXPECT_TRUE(InSlowBattle([&] { return ProfileInfo::Silver() == silver + 120; }));
}

// The master, and one who has come after the player. Each would be believed what concerns him alone.
TEST_F(RoomOfAnother, WhoseMasterHelpsAFriendGivesHimNoPoints) {
    constexpr int master = 1, friends = 3;
    created = 0.1;
    ASSERT_NO_FATAL_FAILURE(Begin(GameData::GameMode::Deathmatch, true));
    ASSERT_TRUE(InSlowBattle([] { return BattleController::PlayerInBattle(); }));
    const auto me = BattleController::MyVehicle();
    const int mine = me->data->playerId;
    std::this_thread::sleep_for(std::chrono::seconds(4));  // in which he might have won something, had he been there

    TestClient companion{rooms.region};
    companion.applicationId = "Drovane";
    companion.Connect(GameManager::NetRoomVersion());
    const auto await = [&](auto isSo) { ASSERT_TRUE(InBattle(isSo, {&other, &companion})); };
    await([&] { return companion.IsInLobby(); });
    companion.JoinRoom(room);
    await([&] { return companion.CurrentRoom(); });
    const Vec3 place = std::ranges::max(SpawnPoints::instance->Points[0], {}, [&](auto& point) {
                           return Distance(point->Position(), me->object.Position());
                       })->Position();
    const auto comes = [&](TestClient& client, int player) {
        TankData his = *me->data;
        his.playerId = his.profileId = player;
        const ViewId view = client.AllocateViewId();
        client.Call(BattleController::Instance->NetView()->Id(), "VehicleSpawn",
                    {GameManager::vehicleTemplateName, place, Quat{}, view, his, 0, 1});
        await([&] {
            client.SendState(view, {NetValue(NetValue::Array{place, Quat{}, Vec3{}, true, 0.f})});
            return BattleController::Vehicle(player) && BattleController::Vehicle(player)->IsAvailable();
        });
    };
    comes(other, master);
    comes(companion, friends);
    const auto his = BattleController::Vehicle(friends);
    int marks = 0;
    const auto deliver = [&] {
        for (TestClient* client : {&other, &companion}) {
            client->SetPlayerProperties({{"mark", ++marks}});
            await([&, number = client->LocalPlayerNumber()] {
                const NetValue::Table& told = Realtime().CurrentRoom()->players.at(number).properties;
                return told.contains("mark") && told.at("mark").As<int>() == marks;
            });
        }
    };
    const auto send = [&](TestClient& from, EventId id, EventInfo&& info) {
        from.RaiseEvent(Dispatcher::DISPATCHER_EVENT_CODE, Dispatcher::NetEventAdapter{id, {std::shared_ptr<void>(), &info}});
    };
    const auto drop = [&](const std::string& kind, int amount, Vec3 at) {
        const ViewId view = other.AllocateSceneViewId();
        const NetValue::Array data{kind, at, false, BonusInfo{.amount = amount, .ownerId = mine}};
        other.RaiseEvent(static_cast<uint8_t>(BattleController::BattleEvent::BonusSpawn),
                         NetValue::Table{{"bonusPhotonId", view}, {"data", data}});
        deliver();
        return view;
    };

    // 1. Points from before he was there.
    companion.SetPlayerProperties({{"sc", 500}});
    deliver();
    EXPECT_EQ(his->statistics->score, 0);

    // 2. A gold rush's pot that nobody has left, laid under the player: he would be moved, and his battle never end.
    drop("Bonus_GoldRush", 1, me->object.Position());
    EXPECT_TRUE(BonusDispatcher::BonusItems().empty());

    // 3. What the player leaves when he is destroyed, laid under the friend, and worth more than he was.
    Dispatcher::Send(EventId::TankKilled, Kill{mine, friends});
    const int earned = his->statistics->score;
    EXPECT_EQ(earned, BonusDispatcher::ExperienceBonusAmount(me, his, true));
    for (const ViewId bonus : {drop("Bonus_Experience", 50, place), drop("Bonus_Experience", 1'000'000, me->object.Position())}) {
        ASSERT_TRUE(InBattle([late = Now::realTime + 0.5] { return Now::realTime > late; }, {&other, &companion}));
        send(companion, EventId::TryingTakeItem, BonusRequest{bonus, friends});
    }
    deliver();
    EXPECT_EQ(his->statistics->score, earned);
    drop("Bonus_Experience", 50, me->object.Position());
    await([&] { return !BonusDispatcher::BonusItems().empty(); });

    // 4. The player's kill, for which the victim names his friend.
    const int kills = me->statistics->kills;
    for (int i = 0; i < 6; ++i) {
        Hits::SendDamage(his, 80, mine, GunShellInfo::ShellType::Usual);
        send(companion, EventId::TankDamageApplied, AppliedDamage{friends, 80, mine});
    }
    send(companion, EventId::TankKilled, Kill{friends, master});
    deliver();
    EXPECT_EQ(me->statistics->kills, kills + 1);
    EXPECT_EQ(BattleController::Vehicle(master)->statistics->score, 0);
}

// Friends who come at the same time would else fight apart. He waits, but not for ever.
TEST_F(RoomOfAnother, IsWaitedForWhileItOpens) {
    ASSERT_NO_FATAL_FAILURE(Begin(GameData::GameMode::Deathmatch, false, true));
    ASSERT_TRUE(InSlowBattle([] { return Realtime().IsInLobby(); }));
    const double since = Now::time;
    ASSERT_TRUE(InSlowBattle([&] { return Now::time > since + 1; }));
    EXPECT_FALSE(Realtime().CurrentRoom());
    other.SetRoomOpen(true);
    EXPECT_TRUE(InSlowBattle([&] { return HasCome(); }));
}

TEST_F(RoomOfAnother, IsLeftAloneWhenItStaysClosed) {
    ASSERT_NO_FATAL_FAILURE(Begin(GameData::GameMode::Deathmatch, false));
    ASSERT_TRUE(InBattle([] { return Realtime().CurrentRoom(); }, {&other}));
    EXPECT_NE(Realtime().CurrentRoom()->name, room);
}

// Anybody can name a clan, and would be spared by its members.
TEST_F(BattleWithServers, AClanmateIsOneOnlyWhereTheGameServerFindsHim) {
    GameData::gameModes = {GameData::GameMode::Deathmatch};
    GameData::Mode(GameData::GameMode::Deathmatch);
    GameData::isBotsEnabled = false;
    Tanks::Models::Clan wolves;
    wolves.name = "Wolves";
    ProfileInfo::Clan(wolves);
    const auto answer = [&](bool isClanmate) {
        answers["/player/info"] = {Json{{"status", 1}, {"player", {{"isClanmate", isClanmate}}}}.dump()};
    };
    answer(false);
    TestClient peer(rooms.region);
    ASSERT_NO_FATAL_FAILURE(BeginWith(peer));
    TankData his = *BattleController::MyVehicle()->data;
    his.playerId = 2;
    his.profileId = 8;
    his.clanName = "Wolves";
    peer.Call(BattleController::Instance->NetView()->Id(), "VehicleSpawn",
              {GameManager::vehicleTemplateName, Vec3{0, 50, 0}, Quat{}, peer.AllocateViewId(), his, 0, 1});
    ASSERT_TRUE(InBattle([&] { return BattleController::Vehicle(2) && BattleController::Vehicle(2)->IsInitialized(); }, {&peer}));
    const auto vehicle = BattleController::Vehicle(2);
    const auto isAsked = [&] { return std::ranges::any_of(Bodies(), [](auto& body) { return body.find("room=") != body.npos; }); };
    ASSERT_TRUE(InBattle([&] { return isAsked() && !vehicle->IsMainsFriend(); }, {&peer}));
    ASSERT_TRUE(InBattle([late = Now::realTime + 5] { return Now::realTime > late; }, {&peer}));
    EXPECT_FALSE(vehicle->IsMainsFriend());

    // 2. An answer that got lost says nothing. His device has its own, perhaps, and lets nothing hurt him: that is no cheat.
    answers["/player/info"] = {"", 502};
    vehicle->data->clanName = "Wolves";
    ConfirmClanmate(vehicle);
    vehicle->IsAvailable(true);
    for (int i = 0; i < 10; ++i) Hits::SendDamage(vehicle, 80, 1, GunShellInfo::ShellType::Usual);
    EXPECT_EQ(Credit::KillerOf(2, 77), 1) << "if he is none, the kill is the player's";
    const size_t asked = Bodies().size();
    ASSERT_TRUE(InBattle([&] { return Bodies().size() > asked + 1; }, {&peer}));
    EXPECT_FALSE(vehicle->IsMainsFriend());
    answer(true);
    EXPECT_TRUE(InBattle([&] { return vehicle->IsMainsFriend(); }, {&peer}));
    EXPECT_EQ(vehicle->statistics->clanName, "Wolves");
    EXPECT_FALSE(MayBeClanmate(vehicle));
    EXPECT_EQ(BattleController::MyVehicle()->statistics->kills, 0);
}

// Anybody can show a vehicle with his profile. Only the game server knows whether he plays on another device, too.
TEST_F(BattleWithServers, APlayerGivesWayToHisProfileOnlyIfTheGameServerKnowsOfASecondDevice) {
    Device::DebugBuild(false);
    GameData::gameModes = {GameData::GameMode::Deathmatch};
    GameData::Mode(GameData::GameMode::Deathmatch);
    GameData::isBotsEnabled = false;
    TestClient peer(rooms.region);
    ASSERT_NO_FATAL_FAILURE(BeginWith(peer));
    const std::string room = Realtime().CurrentRoom()->name;
    TankData his = *BattleController::MyVehicle()->data;
    his.playerId = 2;
    peer.Call(BattleController::Instance->NetView()->Id(), "VehicleSpawn",
              {GameManager::vehicleTemplateName, Vec3{0, 50, 0}, Quat{}, peer.AllocateViewId(), his, 0, 1}, true);

    for (const bool playsElsewhere : {false, true}) {
        SCOPED_TRACE(playsElsewhere);
        BattleController::EndBattle(BattleController::EndBattleCause::Manually);
        BattleController::ExitToHangar(true);
        ASSERT_TRUE(InBattle([&] { return GoesHome() && peer.CurrentRoom()->players.size() == 1; }, {&peer}));
        Json start = Json::parse(answers["/battle/start"].body);
        start["playsElsewhere"] = playsElsewhere;
        answers["/battle/start"] = {start.dump()};
        Load();
        ProfileInfo::profileId = his.profileId;  // the way home has begun a new start of the game, without a profile
        ProfileInfo::accomplishedTutorials[Tutorials::battleTutorial] = true;
        ASSERT_TRUE(InBattle([&] { return peer.CurrentRoom()->players.size() == 2; }, {&peer}));
        ASSERT_TRUE(InBattle([&] { return BattleController::PlayerInBattle() || peer.CurrentRoom()->players.size() == 1; }, {&peer}));
        ASSERT_EQ(BattleController::PlayerInBattle(), !playsElsewhere);
        if (!playsElsewhere) {
            EXPECT_EQ(Realtime().CurrentRoom()->name, room);
        }
    }
    EXPECT_TRUE(InBattle(GoesHome, {&peer}));
    Log::MayTell({"no usable game server", "No connection to the server"});  // that start
}

// The other way round they would work the effect into a value that holds it already.
TEST_F(BattleWithServers, OthersHearOfAnEffectBeforeTheValueThatItHasChanged) {
    GameData::isBotsEnabled = false;
    TestClient other(rooms.region);
    ASSERT_NO_FATAL_FAILURE(BeginWith(other));
    const auto order = [&] {  // of events and of the player's speed
        std::string letters;
        for (const std::string& line : other.heard) {
            if (line.starts_with(Format("event {0} ", int{Dispatcher::DISPATCHER_EVENT_CODE}))) letters += 'E';
            if (line.starts_with("player 1 ") && line.find("sp") != line.npos) letters += 'S';
        }
        return letters;
    };

    other.heard.clear();
    using Effect = VehicleEffect;
    BattleController::MyVehicle()->ApplyEffect(
        Effect(0, Effect::ParameterType::Speed, Effect::ModifierType::Product, 2, 0.2f, 0, BonusType::Boost, IEIcon::None, 0));
    ASSERT_TRUE(InBattle([&] { return order().size() >= 4; }, {&other})) << other.All();
    EXPECT_EQ(order(), "ESES");
}

// A player who waits on a bonus's place may see it a moment after the master. He would never learn whose it was.
TEST_F(BattleWithServers, OthersHearWhoHasTouchedABonusBeforeItGoes) {
    GameData::isBotsEnabled = false;
    TestClient other(rooms.region);
    ASSERT_NO_FATAL_FAILURE(BeginWith(other));
    const auto heard = [&](const std::string& start) {
        return std::ranges::find_if(other.heard, [&](const std::string& line) { return line.starts_with(start); });
    };

    other.heard.clear();
    const Vec3 place = BattleController::MyVehicle()->object.Position();
    BonusDispatcher::Instance->BonusSpawn("Bonus_Silver", place, Realtime().AllocateSceneViewId(), false, {});
    ASSERT_TRUE(InBattle([&] { return heard("destroyed") != other.heard.end(); }, {&other})) << other.All();
    EXPECT_TRUE(heard(Format("event {0} ", int{Dispatcher::DISPATCHER_EVENT_CODE})) < heard("destroyed")) << other.All();
}

// The others have left while he was away. If they had only lost it as he did, they would find him there.
TEST_F(BattleWithServers, ADroppedPlayerWhoseRoomIsGoneMakesItAnew) {
    GameData::isBotsEnabled = false;
    TestClient other(rooms.region);
    ASSERT_NO_FATAL_FAILURE(BeginWith(other));
    const std::string room = Realtime().CurrentRoom()->name;

    Realtime().backgroundTimeout = 0;
    Realtime().Paused(true);
    ASSERT_TRUE(InBattle([] { return !BattleController::PlayerInBattle(); }, {&other}));
    ASSERT_TRUE(Until({&other}, [&] { return other.CurrentRoom() && other.CurrentRoom()->players.size() == 1; }));
    other.Disconnect();
    ASSERT_TRUE(Until({}, [&] { return rooms.Listing().find(room) == std::string::npos; }));
    ASSERT_TRUE(InBattle([] { return BattleController::PlayerInBattle(); }));
    EXPECT_EQ(Realtime().CurrentRoom()->name, room);
    EXPECT_TRUE(Realtime().CurrentRoom()->open);
}

TEST_F(WayBack, EndsWhenItsTimeIsOver) {
    GameData::reconnectTimeout = 8;
    Realtime().regions[0].key = "each attempt fails at once";
    const double start = Now::time;
    ASSERT_TRUE(InBattle(GoesHome));
    EXPECT_NEAR(Now::time - start, 9.5, 1.2);
    ExpectEnd("Reconnection failed", {"NTPConnectionError"});
}

TEST_F(WayBack, IsCancelledByBack) {
    NobodyAnswers();
    ASSERT_TRUE(InBattle([] {
        RawInput::Take({RawInput::Held(Key::Escape) ? RawEvent::Kind::KeyUp : RawEvent::Kind::KeyDown, static_cast<int>(Key::Escape)});
        return GoesHome();
    }));
    ExpectEnd("Reconnection cancelled", {"NTPConnectionError"});
}

TEST_F(WayBack, GoesOnWhenTheRoomGoesWhileTheListStillHasIt) {
    const auto closeRoom = [&] {
        other.Disconnect();
        EXPECT_TRUE(Until({}, [&] { return rooms.Listing().find(room) == std::string::npos; }));
    };
    Dispatcher::Subscribe(EventId::NetRoomListReceived, {&*box, closeRoom}, 0);
    ASSERT_TRUE(InBattle([] { return BattleController::PlayerInBattle(); }));
    EXPECT_EQ(Realtime().CurrentRoom()->name, room);
}

TEST_F(WayBack, BeginsAgainWhenItDropsBeforeHisVehicleIsThere) {
    using enum RealtimeClient::State;
    for (const auto way : {Joining, InRoom}) {
        ASSERT_TRUE(InBattle([&] { return Realtime().GetState() == way; }, {&other}));
        ASSERT_FALSE(BattleController::PlayerInBattle());
        Realtime().Disconnect();
    }
    ASSERT_TRUE(InBattle([] { return BattleController::PlayerInBattle(); }, {&other}));
    EXPECT_EQ(Realtime().CurrentRoom()->name, room);
}

// Who has lost his network is likely to turn to his phone's settings.
TEST_F(WayBack, EndsInTheTableWhenTheGameIsPaused) {
    Pass(1);  // it waits for its first attempt
    Frame::Paused(true);
    Frame::Paused(false);
    Pass(5);
    EXPECT_EQ(Realtime().GetState(), RealtimeClient::State::Disconnected);
    EXPECT_EQ(StatTable::State(), StatTable::TableState::BattleEnd);
    ExpectEnd("", {});
}

// He had asked to leave, and the table's countdown runs out.
TEST_F(WayBack, LeavesNoMessageBehindWhenThePlayerGoesHome) {
    NobodyAnswers();
    ASSERT_TRUE(InBattle([] { return Realtime().GetState() == RealtimeClient::State::Connecting; }));
    BattleController::ExitToHangar(true);
    ASSERT_TRUE(InBattle([] { return !BattleController::Instance; }));
    ExpectEnd("", {});
}

TEST_F(BattleWithServers, APauseEndsTheBattleUnlessTheConnectionMayStay) {
    TestClient other(rooms.region);
    ASSERT_NO_FATAL_FAILURE(BeginWith(other));
    for (const bool mayStay : {true, false}) {
        GameData::AllowBackgroundConnection(mayStay);
        Frame::Paused(true);
        EXPECT_EQ(BattleController::IsBattleFinished(), !mayStay);
        EXPECT_NE(Http::KeptReports::Battles(), "") << "the game may never come back";
        Frame::Paused(false);
        EXPECT_EQ(Http::KeptReports::Battles(), "");
    }
    ASSERT_TRUE(InBattle([&] { return other.CurrentRoom()->players.size() == 1 && StatTable::OnScreen(); }, {&other}));
    EXPECT_EQ(StatTable::State(), StatTable::TableState::BattleEnd);
}

TEST_F(BattleWithServers, TheBotsOfWhoTurnsAwayAreAnotherMastersMeanwhile) {
    GameData::AllowBackgroundConnection(true);
    TestClient other(rooms.region);
    ASSERT_NO_FATAL_FAILURE(BeginWith(other));
    const auto bot = [] {
        const auto& [number, last] = *BattleController::allVehicles.rbegin();
        return BotDispatcher::IsBotId(number) ? last : Ref<VehicleController>();
    };
    ASSERT_TRUE(InBattle([&] { return BattleController::allVehicles.size() == 4 && bot()->IsAvailable(); }, {&other}));
    const Ref<VehicleController> his = bot();
    const float mass = his->rb->mass;

    // 1. It stands where the other one says.
    BotDispatcher::Instance->CreateBotForCurrentProject();
    Frame::Paused(true);
    EXPECT_FALSE(his->IsMine());
    ASSERT_TRUE(Until({&Realtime(), &other}, [&] { return other.IsMaster(); }));
    Frame::Paused(false);
    const Vec3 place = his->object.Position() + Vec3{5, 0, 0};
    ASSERT_TRUE(InBattle(
        [&] {
            other.SendState(his->NetView->Id(), {NetValue(NetValue::Array{place, Quat{}, Vec3{}, true, 0.f})});
            return Distance(his->object.Position(), place) < 0.1f;
        },
        {&other}));
    EXPECT_TRUE(his->rb->kinematic);
    EXPECT_FALSE(BotDispatcher::IsPlayerBot(his->data->playerId));
    EXPECT_NE(bot(), his) << "the news of the last one was still on its way";

    // 2. When that one turns away it drives here again.
    other.Paused(true);
    ASSERT_TRUE(InBattle([&] { return his->IsMine() && Distance(his->object.Position(), place) > 1; }, {&other}));
    EXPECT_EQ(his->rb->mass, mass);
    EXPECT_TRUE(BotDispatcher::IsPlayerBot(his->data->playerId));
}

// Some editions go into battle from the page that shows the rooms, and stay connected.
TEST_F(BattleWithServers, NoRoomIsChosenBeforeTheBattleHasLoaded) {
    Realtime().applicationId = "Drovane";
    Realtime().Connect(GameManager::NetRoomVersion());
    ASSERT_TRUE(InBattle([] { return Realtime().IsInLobby(); }));
    Scenes::loaded += {&*GameData::instance, [](const std::string&) { Dispatcher::Send(EventId::NetRoomListReceived); }};
    Load();
    ASSERT_TRUE(InBattle([] { return BattleController::PlayerInBattle(); }));
    EXPECT_EQ(Realtime().RoomProperty("mp").As<int>(), static_cast<int>(GameManager::CurrentMap()));
}

TEST_F(BattleWithServers, WhoPausesWhileTheBattleLoadsEntersNoRoom) {
    Load();
    Frame::Paused(true);
    Frame::Paused(false);
    const auto loaded = BattleController::Instance->LoadAllVehicles();
    ASSERT_TRUE(InBattle([&] { return !loaded.Running(); }));
    Pass(1);
    EXPECT_EQ(Realtime().GetState(), RealtimeClient::State::Disconnected);
    EXPECT_EQ(StatTable::State(), StatTable::TableState::BattleEnd);
}

TEST_F(BattleWithServers, WhoIsSentHomeAtTheStartHearsWhatItHasCost) {
    answers["/battle/start"] = {R"({"status": 0, "error": 1000})"};
    answers["/player/save"] = {R"({"status": 1})"};
    Load();
    ASSERT_TRUE(InBattle([] { return Realtime().CurrentRoom(); }));
    EXPECT_TRUE(
        InBattle([&] { return std::ranges::count_if(Bodies(), [](const std::string& body) { return body.starts_with("data="); }); }));
}

TEST_F(BattleWithServers, AConnectionLostForGoodIsReportedAsSuch) {
    GameData::isBotsEnabled = false;
    Load();
    ASSERT_TRUE(InBattle([] { return BattleController::PlayerInBattle(); }));
    Realtime().Disconnect();
    std::string report;
    ASSERT_TRUE(InBattle([&] {
        for (const auto& body : Bodies())
            if (body.find("disconnectCause") != body.npos) report = UrlDecoded(body);
        return !report.empty();
    }));
    EXPECT_NE(report.find("\"place\":100,"), report.npos) << report;
}

TEST_F(BattleWithServers, APlayerWhoDropsBeforeHisVehicleStandsGoesHome) {
    GameData::gameModes = {GameData::GameMode::Deathmatch};
    GameData::Mode(GameData::GameMode::Deathmatch);
    Dispatcher::Subscribe(EventId::NetJoinedRoom, {&*GameData::instance, [] { Realtime().Disconnect(); }}, Dispatcher::PRIORITY_COUNT - 1);
    Load();
    EXPECT_TRUE(InBattle(GoesHome));
    EXPECT_FALSE(GameManager::BattleOptionsReceived());
}

TEST_F(Battle, ATeamGetsEachPointOnceAndNoMoreThanCanBe) {
    GameData::isBotsEnabled = false;
    GameData::gameModes = {GameData::GameMode::Team};
    GameData::Mode(GameData::GameMode::Team);
    Realtime().OfflineMode(true);
    Load();
    ASSERT_TRUE(InBattle([] { return BattleController::PlayerInBattle(); }));
    const auto teamsScoreAfter = [](const Guest& guest, int seen, int score) {
        ScoreCounter::Witness(guest.vehicle, seen);
        BattleController::Instance->OnPlayerPropertiesChanged(guest.vehicle->data->playerId, {{"sc", score}});
        return ScoreCounter::FriendTeamScore;
    };

    const Guest before(1, {0, 50, 0}), after(2, {0, 60, 0});  // one player, and the same after a drop
    after.vehicle->statistics->profileId = before.vehicle->statistics->profileId;
    EXPECT_EQ(teamsScoreAfter(before, 40, 40), 40);
    BattleController::Instance->ForgetPlayerData(before.vehicle->data->playerId);
    EXPECT_EQ(teamsScoreAfter(after, 0, 40), 40);
    EXPECT_EQ(teamsScoreAfter(after, 10, 50), 50);
    EXPECT_EQ(teamsScoreAfter(after, 0, INT_MIN), 50);
    EXPECT_EQ(teamsScoreAfter(after, 0, 50), 50);
    EXPECT_EQ(teamsScoreAfter(after, 0, INT_MAX), 50);
    EXPECT_EQ(after.vehicle->statistics->score, 50);

    // Who hides his wounds keeps no points from those who have destroyed him, as far as they can have done it.
    const Guest victim(3, {0, 70, 0}), idle(4, {0, 80, 0});
    victim.vehicle->data->teamId = 1 - after.vehicle->data->teamId;
    Pass(45);  // a newcomer doesn't know what makes others strong
    int paid = 0;
    for (int life = 0; life < 20; ++life) {
        Credit::Begin(*victim.vehicle);
        paid += Credit::TakeKill(*victim.vehicle, *idle.vehicle);
    }
    EXPECT_GE(paid, 1);
    EXPECT_LE(paid, 9);
    BattleController::Instance->OnPlayerPropertiesChanged(idle.vehicle->data->playerId, {{"kl", 9}});
    EXPECT_EQ(idle.vehicle->statistics->kills, 0) << "they have brought him no points";
}

// His countdown is over in the battle's last second.
TEST_F(Battle, WhoWaitsToLeaveUntilTheEndHasPlayedToTheEnd) {
    GameData::isBotsEnabled = false;
    GameData::battleDuration = 5;
    Realtime().OfflineMode(true);
    Load();
    ASSERT_TRUE(InBattle([] { return BattleController::TimeInBattleNet() > 0.5f; }));
    StatTable::instance->OnExitToHangarClick();
    EXPECT_TRUE(InBattle(GoesHome));
    EXPECT_EQ(BattleStatisticsManager::BattleStats()["ProperEndBattle"], 1);
}

TEST_F(Battle, WhoAsksToLeaveCanStillStay) {
    using State = StatTable::TableState;
    GameData::isBotsEnabled = false;
    GameData::respawnTime = 6;
    Realtime().OfflineMode(true);
    Load();
    ASSERT_TRUE(InBattle([] { return BattleController::PlayerInBattle(); }));
    const auto me = BattleController::MyVehicle();
    const auto wait = [](double seconds) { InBattle([end = Now::time + seconds] { return Now::time >= end; }); };

    Hit(1, 77);
    wait(3);
    StatTable::instance->OnExitToHangarClick();
    wait(5);
    EXPECT_FALSE(me->IsAvailable());
    ASSERT_TRUE(StatTable::OnScreen() && StatTable::State() == State::ExitWaiting);

    StatTable::instance->QuitCancel();
    EXPECT_EQ(StatTable::State(), State::AfterDeath);
    ASSERT_TRUE(InBattle([&] { return me->IsAvailable(); }));
    EXPECT_TRUE(BattleController::PlayerInBattle());

    StatTable::instance->OnExitToHangarClick();
    me->MakeRespawn(false);  // as the gold rush's pot does
    EXPECT_EQ(StatTable::State(), State::ExitWaiting);
    StatTable::instance->QuitCancel();
    EXPECT_FALSE(StatTable::OnScreen());
}
