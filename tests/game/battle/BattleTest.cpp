#include <gtest/gtest.h>

#include "engine/device/Device.h"
#include "engine/device/Log.h"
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
#include "game/battle/connection/MatchMaker.h"
#include "game/battle/course/ScoreCounter.h"
#include "game/battle/course/SpawnPoints.h"
#include "game/battle/report/BattleStatisticsManager.h"
#include "game/bots/population/BotDispatcher.h"
#include "game/foundation/events/EventInfo_IE.h"
#include "game/foundation/events/EventInfo_U.h"
#include "game/foundation/tools/Format.h"
#include "game/hud/modules/LonePlayerSign.h"
#include "game/hud/panels/StatTable.h"
#include "game/link/profile/ProfileSaving.h"
#include "game/shop/consumables/ConsumableInfo.h"
#include "game/social/clans/Clan.h"
#include "game/startup/Loading.h"
#include "game/startup/MessageBox.h"
#include "game/vehicles/base/VehicleController.h"
#include "game/vehicles/base/Wounds.h"
#include "game/vehicles/shells/Hits.h"
#include "tests/game/battle/BattleScene.h"
#include "tests/game/battle/Guest.h"
#include "tests/game/link/GameServerProgram.h"
#include "tests/game/link/TestServer.h"
#include "tests/game/link/Texts.h"
#include "tests/net/RoomFixture.h"

namespace {
using Disconnect::BattleConnectManager;
using Disconnect::PlayerDisconnectInfo;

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
        GameData::reconnectTimeout = 3600;  // the frames' time runs far ahead of the network's
    }
    void TearDown() override { Realtime().Disconnect(); }  // while those who hear of it are there

    // The player makes the room, and the other joins it.
    void BeginWith(TestClient& other) {
        other.applicationId = "Drovane";
        Load();
        ASSERT_TRUE(InBattle([] { return BattleController::PlayerInBattle(); }));
        other.Connect(GameManager::NetRoomVersion());
        ASSERT_TRUE(InBattle([&] { return other.IsInLobby() && !other.RoomList().empty() && other.RoomList()[0].open; }, {&other}));
        other.JoinRoom(Realtime().CurrentRoom()->name);
        ASSERT_TRUE(InBattle([&] { return other.CurrentRoom() && Realtime().CurrentRoom()->players.size() == 2; }, {&other}));
    }

    ServerProcess rooms;
};

bool GoesHome() {
    return Scenes::ActiveName() == "LoadingScene";
}

// The connection to a battle of two has just dropped.
struct WayBack : BattleWithServers {
    void SetUp() override {
        GameData::isBotsEnabled = false;
        box->object.KeepAcrossScenes();
        box->textMesh = box->object.Add<TextMesh>();
        for (auto* part : {&box->okButton, &box->question}) (*part = SceneObject::Create("Part"))->KeepAcrossScenes();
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
    Ref<MessageBox> box = SceneObject::Create("Box")->Add<MessageBox>();
    std::string room, causes;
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
    EXPECT_TRUE(InBattle(GoesHome));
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
    ASSERT_NO_FATAL_FAILURE(BeginWith(other));
    const std::string room = Realtime().CurrentRoom()->name;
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

// Where no bots fill up.
TEST_F(BattleWithServers, TheClockStandsUntilTheFirstOpponentComes) {
    constexpr int newcomer = 2;
    GameData::isBotsEnabled = false;
    const auto sign = SceneObject::Create("Sign")->Add<LonePlayerSign>();
    sign->object.KeepAcrossScenes();
    TestClient other(rooms.region);
    ASSERT_NO_FATAL_FAILURE(BeginWith(other));
    const auto await = [&](auto isSo) {
        ASSERT_TRUE(InBattle(
            [&] {
                std::this_thread::sleep_for(std::chrono::milliseconds(2));
                return isSo();
            },
            {&other}));
    };
    const double began = Realtime().Time();
    await([&] { return Realtime().Time() > began + 2; });
    EXPECT_LT(BattleController::TimeInBattleNet(), 0.5f);
    TankData his = *BattleController::MyVehicle()->data;
    his.playerId = newcomer;
    his.profileId = 8;
    other.Call(BattleController::Instance->NetView()->Id(), "VehicleSpawn",
               {GameManager::vehicleTemplateName, Vec3{0, 50, 0}, Quat{}, other.AllocateViewId(), his, 0, 1});
    await([] { return BattleController::TimeInBattleNet() > 1; });

    // When he has gone it runs on, or who has fought would wait for his pay.
    EXPECT_FALSE(LonePlayerSign::IsAlone());
    other.Disconnect();
    await([] { return LonePlayerSign::IsAlone() && BattleController::TimeInBattleNet() > 3; });
}

// Another player sends what no honest game would. The battle goes on as if he hadn't.
TEST_F(BattleWithServers, AHostilePlayerHarmsNobody) {
    using Effect = VehicleEffect;
    constexpr int victim = 1, hostile = 2, slowing = 31, healing = 32, mine = 33, stopping = 34;
    Device::DebugBuild(false);  // developers may play one profile twice
    GameData::isBotsEnabled = false;
    GameData::maxInactivityTime = GameData::battleDuration = 1e6;
    GameData::BattleRoomLifetime(1e6);  // his friends come at the end, which is late on a busy machine
    GameData::gameModes = {GameData::GameMode::Team};
    GameData::Mode(GameData::GameMode::Team);
    const auto speed = [](int consumable, float factor, float seconds = 30) {
        return Effect(0, Effect::ParameterType::Speed, Effect::ModifierType::Product, factor, seconds, 0, BonusType::Consumable,
                      IEIcon::None, consumable);
    };
    for (auto [id, target] : {std::pair(slowing, ConsumableTargetType::Enemy),
                              {stopping, ConsumableTargetType::Enemy},
                              {healing, ConsumableTargetType::Friend}}) {
        const auto info = GameData::consumableInfos[id] = Shared<ConsumableInfo>::Make();
        info->targetType = target;
        info->effects = {speed(id, 0.5f)};
    }

    const auto landmine = GameData::consumableInfos[mine] = Shared<ConsumableInfo>::Make();
    landmine->id = mine;
    landmine->templateName = "Landmine";
    landmine->reloadTime = 1000;
    landmine->radius = 5;
    landmine->powerModifier = Effect::ModifierType::Fixed;
    landmine->powerValue = 90;

    // 1. He comes into the room like anybody else.
    TestClient peer(rooms.region);
    ASSERT_NO_FATAL_FAILURE(BeginWith(peer));
    const auto me = BattleController::MyVehicle();
    TankData his = *me->data;
    his.playerId = hostile;
    his.teamId = 1 - me->data->teamId;

    const auto send = [&]<class Info>(EventId id, Info info) {
        peer.RaiseEvent(Dispatcher::DISPATCHER_EVENT_CODE, Dispatcher::NetEventAdapter{id, std::make_shared<Info>(info)});
    };
    const auto ask = [&](const Effect& effect) { send(EventId::TankEffectRequest, EventInfo_IE(victim, effect)); };
    const auto hit = [&](EventId id, NetValue::Array items) { send(id, EventInfo_U(items)); };
    const auto spawn = [&](Vec3 place) {
        peer.Call(BattleController::Instance->NetView()->Id(), "VehicleSpawn",
                  {GameManager::vehicleTemplateName, place, Quat{}, peer.AllocateViewId(), his, 0, 1});
    };
    const auto loses = [&](int most) {
        EXPECT_GE(me->Armor(), 480 - most);
        me->Armor(480);
    };
    const auto await = [&](auto isSo) { ASSERT_TRUE(InBattle(isSo, {&peer})); };
    const Vec3 spawnPoint = SpawnPoints::instance->Points[0][0]->Position();
    const auto isAt = [&](Vec3 place, bool inPlay = true) {
        std::this_thread::sleep_for(std::chrono::milliseconds(12));  // as long as a frame, or he could come far between two
        peer.SendState(BattleController::Vehicle(hostile)->NetView->Id(), {NetValue(NetValue::Array{place, Quat{}, Vec3{}, inPlay, 0.f})});
    };
    const auto drive = [&](Vec3 place) {
        await([&] {
            isAt(place);
            return Near(BattleController::Vehicle(hostile)->object.Position(), place);
        });
    };
    int marks = 0;
    const auto deliver = [&] {  // the room keeps the order of what he sends
        peer.SetPlayerProperties({{"mark", ++marks}});
        await([&] {
            const NetValue::Table& told = Realtime().CurrentRoom()->players.at(hostile).properties;
            return told.contains("mark") && told.at("mark").As<int>() == marks;
        });
    };

    // 2. His attempts.
    const std::pair<const char*, std::function<void()>> attacks[] = {
        {"a vehicle at no place",
         [&] {
             spawn({NAN, 0, 0});
             deliver();
             EXPECT_FALSE(BattleController::Vehicle(hostile));
         }},
        {"a vehicle of a third team",
         [&] {
             const int team = std::exchange(his.teamId, INT_MIN);
             spawn({0, 50, 0});
             deliver();
             EXPECT_FALSE(BattleController::Vehicle(hostile));
             his.teamId = team;
         }},
        {"a vehicle with the armour of another model",
         [&] {
             peer.Call(BattleController::Instance->NetView()->Id(), "VehicleSpawn",
                       {GameManager::vehicleTemplateName, Vec3{0, 50, 0}, Quat{}, peer.AllocateViewId(), his, 0, 2});
             deliver();
             EXPECT_FALSE(BattleController::Vehicle(hostile));
         }},
        {"the victim's profile in his own vehicle, with more of everything than the catalogue has",
         [&] {
             his.maxArmor = his.armor = his.attack = 2'000'000'000;
             his.rof = his.speed = 1e9f;
             spawn(me->object.Position() + Vec3::Up * 30);
             await([] { return BattleController::Vehicle(hostile) && BattleController::Vehicle(hostile)->IsInitialized(); });
             const auto shown = BattleController::Vehicle(hostile);
             peer.SetPlayerProperties({{"mar", INT_MAX}, {"at", INT_MAX}, {"hl", INT_MAX}, {"rf", INFINITY}, {"sp", 1e9f}});
             deliver();
             EXPECT_EQ(shown->MaxArmor(), 480);
             EXPECT_EQ(shown->Armor(), 480);
             EXPECT_EQ(shown->Attack(), 200) << "with the strongest bonus";
             EXPECT_EQ(shown->ROF(), 52);
             EXPECT_EQ(shown->MaxSpeedPure(), 154);
         }},
        {"fifty more vehicles",
         [&] {
             const size_t before = NetworkView::All().size();
             for (int i = 0; i < 50; ++i) spawn({0, 50, 0});
             deliver();
             EXPECT_EQ(NetworkView::All().size(), before);
         }},
        {"a field of mines, and more hits than they have",
         [&] {
             const size_t before = NetworkView::All().size();
             for (int i = 0; i < 50; ++i)
                 peer.RaiseEvent(static_cast<uint8_t>(BattleController::BattleEvent::BattleItemSpawn),
                                 NetValue::Table{{"prefabName", "Landmine"},
                                                 {"position", me->object.Position()},
                                                 {"rotation", Quat{}},
                                                 {"photonId", peer.AllocateViewId()},
                                                 {"data", NetValue::Array{hostile, mine}}});
             deliver();
             EXPECT_LE(NetworkView::All().size(), before + 3);
             for (int i = 0; i < 50; ++i) hit(EventId::TankTakesDamage, {victim, 90, hostile, 4, 1, Vec3{}});
             deliver();
             loses(3 * 90);
         }},
        {"a hit that takes all", [&] { hit(EventId::TankTakesDamage, {victim, 1'000'000, hostile, 0, 1, Vec3{}}); }},
        {"a missile that he hasn't launched", [&] { hit(EventId::TankTakesDamage, {victim, 50, hostile, 5, 1, Vec3{}}); }},
        {"a hit from beyond his gun's range",
         [&] {
             const Vec3 place = me->object.Position();
             me->object.Position(place + Vec3{3000, 0, 0});
             hit(EventId::TankTakesDamage, {victim, 50, hostile, 0, 1, Vec3{}});
             deliver();
             me->object.Position(place);
             me->rb->Velocity({});
         }},
        {"a leap to a bonus at the other end of the map, and back",
         [&] {
             const auto vehicle = BattleController::Vehicle(hostile);
             const auto wayTo = [&](const auto& point) { return Distance(point->Position(), vehicle->object.Position()); };
             const Vec3 farthest = std::ranges::max(SpawnPoints::instance->Points[1], {}, wayTo)->Position();
             const Vec3 near = vehicle->object.Position(), far = farthest + Vec3{8, 0, 0};
             BonusDispatcher::Instance->BonusSpawn("Bonus_Silver", far, Realtime().AllocateSceneViewId(), false, {.amount = 50});
             await([] { return !BonusDispatcher::BonusItems().empty(); });
             const auto bonus = BonusDispatcher::BonusItems().back();
             drive(far);
             send(EventId::TryingTakeItem, EventInfo_II(bonus->Id(), hostile));
             deliver();
             ASSERT_TRUE(bonus && !bonus->IsTaken());
             peer.Call(vehicle->NetView->Id(), "Respawn", {far, Quat{}, false});
             drive(far);
             send(EventId::TryingTakeItem, EventInfo_II(bonus->Id(), hostile));
             deliver();
             EXPECT_TRUE(bonus && !bonus->IsTaken()) << "it is no spawn point";
             if (bonus) bonus->object.Destroy();
             drive(near);
         }},
        {"a vehicle that hides as soon as it is seen, and hits from nowhere",
         [&] {
             const auto vehicle = BattleController::Vehicle(hostile);
             const Vec3 place = vehicle->object.Position();
             const auto say = [&](bool inPlay) { isAt(place, inPlay); };
             await([&] { return say(true), vehicle->IsAvailable(); });
             const double since = Now::realTime;
             await([&] { return say(false), !vehicle->IsAvailable(); });
             EXPECT_GT(Now::realTime, since + 3);
             hit(EventId::TankTakesDamage, {victim, 50, hostile, 0, 1, Vec3{}});
             deliver();
             loses(0);
             await([&] { return say(true), vehicle->IsAvailable(); });
         }},
        {"a death that he feigns to hide",
         [&] {
             const auto vehicle = BattleController::Vehicle(hostile);
             const Vec3 place = vehicle->object.Position();
             send(EventId::TankKilled, EventInfo_III(hostile, 0, 0));
             deliver();
             const double since = Now::realTime;
             await([&] {
                 isAt(place);
                 EXPECT_FALSE(vehicle->IsAvailable()) << "he hasn't come back to life";
                 return Now::realTime > since + 5;
             });
             for (int i = 0; i < 50; ++i) hit(EventId::TankTakesDamage, {victim, 1, hostile, 0, 1, Vec3{}});
             deliver();
             loses(6);
             const int kills = me->statistics->kills;
             peer.Call(vehicle->NetView->Id(), "Respawn", {spawnPoint, Quat{}, true});
             send(EventId::TankKilled, EventInfo_III(hostile, victim, 0));
             deliver();
             EXPECT_EQ(me->statistics->kills, kills + 1) << "he fell again before he was seen";
             peer.Call(vehicle->NetView->Id(), "Respawn", {spawnPoint, Quat{}, true});
             peer.Call(vehicle->NetView->Id(), "Shoot", {victim, Vec3{}, 50});
             deliver();
             EXPECT_LT(me->Armor(), 480) << "he shot before he was seen";
             loses(50);
             await([&] { return isAt(spawnPoint), vehicle->IsAvailable(); });
         }},
        {"a vehicle that nothing hurts, and that mends without a kit",
         [&] {
             const auto vehicle = BattleController::Vehicle(hostile);
             const int kills = me->statistics->kills;
             for (int i = 0; i < 10; ++i) Hits::SendDamage(vehicle, 80, victim, GunShellInfo::ShellType::Usual);
             await([&] { return isAt(spawnPoint), !vehicle->IsAvailable(); });
             EXPECT_EQ(me->statistics->kills, kills + 1);
             // His guns are loaded when he comes back, so he has one missile for each life.
             const auto launches = [&] { return Hits::CanHaveFired(*vehicle, GunShellInfo::ShellType::Missile_Med, 1, PeerPace::Launch); };
             EXPECT_TRUE(launches());
             EXPECT_FALSE(launches());
             peer.Call(vehicle->NetView->Id(), "Respawn", {spawnPoint, Quat{}, true});
             deliver();
             drive(spawnPoint);
             EXPECT_TRUE(launches());
             peer.SetPlayerProperties({{"hl", 100}});
             peer.SetPlayerProperties({{"hl", 480}});
             deliver();
             EXPECT_LT(vehicle->Armor(), 200);
         }},
        {"hits that an honest player is mended of, and those of somebody who has gone: they don't make a cheater of him",
         [&] {
             const auto vehicle = BattleController::Vehicle(hostile);
             await([&] { return isAt(spawnPoint), vehicle->IsAvailable(); });
             Wounds::LifeBegins(*vehicle);
             Wounds::MayMend(*vehicle, 480);
             for (const int attacker : {victim, 77})
                 for (int i = 0; i < 10; ++i) Hits::SendDamage(vehicle, 80, attacker, GunShellInfo::ShellType::Usual);
             await([&, since = Now::realTime] {
                 isAt(spawnPoint);
                 EXPECT_TRUE(vehicle->IsAvailable());
                 return Now::realTime > since + 9;
             });
         }},
        {"the strength of a bonus that he hasn't taken",
         [&] {
             const Effect missile(1, Effect::ParameterType::Attack, Effect::ModifierType::Product, 2.5f, 1000, peer.Time(),
                                  BonusType::MissileShell, IEIcon::Missile, 0);
             // A newcomer doesn't know what the others have taken before.
             await([known = Now::realTime + 40] { return Now::realTime > known; });
             send(EventId::TankEffectApply, EventInfo_IE(hostile, missile));
             peer.SetPlayerProperties({{"at", 200}});
             hit(EventId::TankTakesDamage, {victim, 200, hostile, 0, 1, Vec3{}});
         }},
        {"hundreds of lines in the log",
         [&] {
             const Log::Record log;
             for (int i = 0; i < 500; ++i) peer.Call(ViewIds::OfPlayer(hostile, 900), "Shoot", {});
             deliver();
             EXPECT_LE(log.Lines().size(), 101);
         }},
        {"his wounds, half told",
         [&] {
             const Log::Record log;
             hit(EventId::TankDamageApplied, {hostile});
             deliver();
             EXPECT_FALSE(log.Has(Log::Level::Error, ""));
         }},
        {"a friend's shells",
         [&] {
             int& team = BattleController::Vehicle(hostile)->data->teamId;
             const int his = std::exchange(team, me->data->teamId);
             hit(EventId::TankTakesDamage, {victim, 50, hostile, 0, 1, Vec3{}});
             deliver();
             team = his;
         }},
        {"fifty of whatever is honest once",
         [&] {
             const std::pair<EventId, std::function<void()>> floods[] = {
                 {EventId::TankEffectRequest, [&] { ask(speed(stopping, 0.5f)); }},
                 {EventId::BattleChatCommand, [&] { send(EventId::BattleChatCommand, EventInfo_U({hostile, 4})); }},
                 {EventId::TankKilled, [&] { send(EventId::TankKilled, EventInfo_III(hostile, victim, 0)); }},
                 {EventId::TankRespawned,
                  [&, view = BattleController::Vehicle(hostile)->NetView->Id()] {
                      peer.Call(view, "Respawn", {spawnPoint, Quat{}, true});
                  }},
             };
             for (const auto& [arrives, sendOne] : floods) {
                 SCOPED_TRACE(ToString(arrives));
                 int count = 0;
                 const auto ear = SceneObject::Create("Ear")->Add<BonusPoints>();
                 Dispatcher::Subscribe(arrives, {&*ear, [&count] { ++count; }});
                 for (int i = 0; i < 50; ++i) sendOne();
                 deliver();
                 EXPECT_GE(count, 1);
                 EXPECT_LE(count, 10);
                 ear->object.Destroy();
             }
             me->CancelAllEffects();
             loses(0);
         }},
        {"more gold than a pot holds, and less than none",
         [&] {
             GoldRush::ActivateForBattle();
             for (const int stake : {7, 1'000'000, INT_MIN}) send(EventId::GoldRushPlayerStakes, EventInfo_I(stake));
             deliver();
             EXPECT_EQ(GoldRush::TotalStake(), GoldRush::MAX_AWARD);
             Realtime().SetRoomProperties({{"stake", 0}});
             GoldRush::Disactivate();
         }},
        {"more hits than his gun can fire",
         [&] {
             for (int i = 0; i < 100; ++i) hit(EventId::TankTakesDamage, {victim, 1, hostile, 0, 1, Vec3{}});
             hit(EventId::ShellHit, {victim, 100, hostile, 0, 100, Vec3{}});
             deliver();
             loses(10);
         }},
        {"a player's armour under a bot's key", [&] { peer.SetRoomProperties({{"bthl1", 1}, {"btsp1", 0.f}}); }},
        {"the same from a master", [&] { Realtime().SetRoomProperties({{"bthl1", 1}}); }},
        {"a bot's armour without being the master",
         [&] {
             BattleController::allVehicles[901] = me;  // a vehicle that shows what becomes of that bot
             peer.SetRoomProperties({{"bthl901", 1}});
             deliver();
             BattleController::allVehicles.erase(901);
         }},
        {"an effect of no consumable", [&] { ask(speed(99, 0.5f)); }},
        {"a stronger effect than the catalogue's", [&] { ask(speed(slowing, 0)); }},
        {"a longer effect than the catalogue's", [&] { ask(speed(slowing, 0.5f, 9999)); }},
        {"an effect for friends from an enemy", [&] { ask(speed(healing, 0.5f)); }},
        {"the master's answer to a leaving that nobody announced", [&] { send(EventId::MasterDisconnectAnswer, EventInfo_SimpleEvent()); }},
        {"the victim as a master who leaves on purpose",
         [&] {
             peer.SetRoomProperties({{"lm", victim}});
             deliver();
             EXPECT_NE(BattleConnectManager::Instance->LastMasterId, victim);
         }},
        {"a hit of four items", [&] { hit(EventId::TankTakesDamage, {victim, 9999, hostile, 0}); }},
        {"a hit of five items", [&] { hit(EventId::TankTakesDamage, {victim, 9999, hostile, 0, 1}); }},
        {"a hit at no place", [&] { hit(EventId::TankTakesDamage, {victim, 9999, hostile, 0, 1, Vec3{NAN, 0, 0}}); }},
        {"a shell at no place", [&] { hit(EventId::ShellHit, {victim, 9999, hostile, 0, 1, Vec3{0, INFINITY, 0}}); }},
        {"a room that is full of kept places, and has no teams",
         [&] {
             std::vector<PlayerDisconnectInfo> kept(20, {66, 1e9f, 0});
             for (size_t i = 0; i < kept.size(); i += 2) kept[i].TeamId = 1;
             peer.SetRoomProperties({{"bs", kept}, {"rp", 20}, {"cntr", {}}});
             deliver();
             EXPECT_EQ(BattleConnectManager::Instance->GetDisconnectInfoForPlayer(66), nullptr);
             his.profileId = 67;
             EXPECT_GE(Matchmaking::MatchMaker::GetTeamForNewPlayer(his), 0);
             await([] { return Realtime().RoomProperty("bs").IsNone() && !Realtime().RoomProperty("cntr").IsNone(); });
             EXPECT_EQ(Realtime().RoomProperty("rp").As<int>(), 0) << "for those who look for a room";
         }},
        {"places kept for a dozen of his friends, who only come and go",
         [&] {
             for (int i = 0; i < 12; ++i) {
                 TestClient guest(rooms.region);
                 guest.applicationId = "Drovane";
                 guest.Connect(GameManager::NetRoomVersion());
                 ASSERT_TRUE(InBattle([&] { return guest.IsInLobby(); }, {&peer, &guest}));
                 guest.JoinRoom(Realtime().CurrentRoom()->name);
                 ASSERT_TRUE(InBattle([&] { return guest.CurrentRoom(); }, {&peer, &guest}));
                 TankData data = his;
                 const int number = data.playerId = guest.LocalPlayerNumber();
                 data.profileId = 500 + i;
                 guest.Call(BattleController::Instance->NetView()->Id(), "VehicleSpawn",
                            {GameManager::vehicleTemplateName, spawnPoint, Quat{}, guest.AllocateViewId(), data, 0, 1});
                 ASSERT_TRUE(InBattle([&] { return bool(BattleController::Vehicle(number)); }, {&peer, &guest}));
             }
             await([] { return Realtime().RoomProperty("rp").As<int>() == 0; });
         }},
        {"so many forgeries that the master's corrections would have him dropped",
         [&] {
             struct : RealtimeListener {
                 void RoomPropertiesChanged(const NetValue::Table&, int sender) override { mine += sender == victim; }
                 int mine = 0;
             } corrections;
             Realtime().AddListener(&corrections);
             const double since = Now::time;
             for (int i = 0; i < 50; ++i) {
                 peer.SetRoomProperties({{"stake", 90}});
                 deliver();
             }
             EXPECT_LE(corrections.mine, Now::time - since + 1) << "one a second";
             await([] { return Realtime().RoomProperty("stake").As<int>() == 0; });
             Realtime().RemoveListener(&corrections);
         }},
        {"a battle that he has won by his word",
         [&] {
             peer.SetPlayerProperties({{"sc", 9'000'000}});
             deliver();
             EXPECT_EQ(ScoreCounter::EnemyTeamScore, 0);
             me->Publish(me->KeyForScore, 500);  // of the profile that he has named as his
             peer.SetPlayerProperties({{"sc", 500}});
             deliver();
             EXPECT_EQ(ScoreCounter::EnemyTeamScore, 0);
         }},
        {"shots out of the ground, into which nobody can shoot",
         [&] {
             const Vec3 below = me->object.Position() - Vec3::Up * 25;
             drive(below);
             for (int shots = 0; shots < 30; ++shots) {
                 await([&, next = Now::realTime + 1] { return isAt(below), Now::realTime > next; });
                 hit(EventId::TankTakesDamage, {victim, 1, hostile, 0, 1, Vec3{}});
             }
             deliver();
             loses(14);  // a few come through, as they do after a lost connection
             const Vec3 above = me->object.Position() + Vec3::Up * 10;
             drive(above);
             await([&, loaded = Now::realTime + 10] { return isAt(above), Now::realTime > loaded; });
         }},
    };
    for (const auto& [what, attack] : attacks) {
        SCOPED_TRACE(what);
        attack();
        deliver();
        ASSERT_TRUE(Realtime().CurrentRoom() && BattleConnectManager::Instance->InBattle());
        ASSERT_EQ(me->Armor(), 480);
        ASSERT_EQ(me->MaxSpeedPure(), 110);
    }

    // 3. What an honest enemy may do still arrives.
    ask(speed(slowing, 0.5f));
    hit(EventId::TankTakesDamage, {victim, 80, hostile, 0, 1, Vec3{}});
    deliver();
    EXPECT_EQ(me->MaxSpeedPure(), 55);
    EXPECT_EQ(me->Armor(), 400);
    Dispatcher::Send(EventId::TankKilled, EventInfo_III(victim, hostile, 0));
    EXPECT_EQ(ScoreCounter::EnemyTeamScore, BonusDispatcher::ExperienceBonusAmount(me, BattleController::Vehicle(hostile), true));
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
    ASSERT_TRUE(InBattle([] { return BattleController::PlayerInBattle(); }, {&other}));
    ASSERT_EQ(Realtime().CurrentRoom()->name, room);
    ASSERT_TRUE(InBattle([&] { return BattleController::PlayerInBattle() && Realtime().CurrentRoom()->name != room; }, {&other}));
    EXPECT_TRUE(InBattle([&] { return BattleController::allVehicles.size() > 1; }, {&other}));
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
    const auto send = [&]<class Info>(EventId id, Info info) {
        other.RaiseEvent(Dispatcher::DISPATCHER_EVENT_CODE, Dispatcher::NetEventAdapter{id, std::make_shared<Info>(info)});
    };

    // 1. Traps wherever the player is.
    for (int i = 0; i < 5; ++i) {
        const NetValue::Array trap{"Bonus_Landmine", me->object.Position(), true, BonusInfo{.pointIndex = 1}};
        raise(BonusSpawn, {{"bonusPhotonId", other.AllocateSceneViewId()}, {"data", trap}});
        send(EventId::ItemTaken, EventInfo_III(static_cast<int>(BonusType::Landmine), 0, me->data->playerId));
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

    // 3. Points for a bot that only falls over. Who has just come believes the first time, since he hasn't seen how it began.
    TankData his = *me->data;
    his.playerId = his.profileId = 1;
    other.Call(BattleController::Instance->NetView()->Id(), "VehicleSpawn",
               {GameManager::vehicleTemplateName, Vec3{0, 50, 0}, Quat{}, other.AllocateViewId(), his, 0, 1});
    ASSERT_TRUE(InSlowBattle([] { return BattleController::Vehicle(1) && BattleController::Vehicle(1)->IsInitialized(); }));
    Wounds::IsEarned(*made(), *me);
    other.SetPlayerProperties({{"sc", 500}});
    send(EventId::TankKilled, EventInfo_III(bot.playerId, 1, 0));
    ASSERT_TRUE(InSlowBattle([] { return Realtime().CurrentRoom()->players.at(1).properties.contains("sc"); }));
    ASSERT_TRUE(InSlowBattle([late = Now::time + 0.5] { return Now::time > late; }));
    EXPECT_EQ(BattleController::Vehicle(1)->statistics->score, 0);

    other.Disconnect();
    ASSERT_TRUE(InSlowBattle([&] { return Realtime().IsMaster() && made()->MaxSpeedPure() == 110; }));
    EXPECT_EQ(made()->TakenDamageRatio(), 1);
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
    const auto send = [&]<class Info>(TestClient& from, EventId id, Info info) {
        from.RaiseEvent(Dispatcher::DISPATCHER_EVENT_CODE, Dispatcher::NetEventAdapter{id, std::make_shared<Info>(info)});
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
    Dispatcher::Send(EventId::TankKilled, EventInfo_III(mine, friends, 0));
    const int earned = his->statistics->score;
    EXPECT_EQ(earned, BonusDispatcher::ExperienceBonusAmount(me, his, true));
    for (const ViewId bonus : {drop("Bonus_Experience", 50, place), drop("Bonus_Experience", 1'000'000, me->object.Position())}) {
        ASSERT_TRUE(InBattle([late = Now::realTime + 0.5] { return Now::realTime > late; }, {&other, &companion}));
        send(companion, EventId::TryingTakeItem, EventInfo_II(bonus, friends));
    }
    deliver();
    EXPECT_EQ(his->statistics->score, earned);
    drop("Bonus_Experience", 50, me->object.Position());
    await([&] { return !BonusDispatcher::BonusItems().empty(); });

    // 4. The player's kill, for which the victim names his friend.
    const int kills = me->statistics->kills;
    for (int i = 0; i < 6; ++i) {
        Hits::SendDamage(his, 80, mine, GunShellInfo::ShellType::Usual);
        send(companion, EventId::TankDamageApplied, EventInfo_U({friends, 80, mine, 0, Vec3{}}));
    }
    send(companion, EventId::TankKilled, EventInfo_III(friends, master, 0));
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
    for (int i = 0; i < 10; ++i) Hits::SendDamage(vehicle, 80, 1, GunShellInfo::ShellType::Usual);
    const size_t asked = Bodies().size();
    ASSERT_TRUE(InBattle([&] { return Bodies().size() > asked + 1; }, {&peer}));
    EXPECT_FALSE(vehicle->IsMainsFriend());
    answer(true);
    EXPECT_TRUE(InBattle([&] { return vehicle->IsMainsFriend(); }, {&peer}));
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
        answers["/battle/start"] = {Json{{"status", 1}, {"battleId", 6}, {"playsElsewhere", playsElsewhere}}.dump()};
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
    ASSERT_TRUE(InBattle([] { return Realtime().CurrentRoom(); }, {&other}));
    ASSERT_FALSE(BattleController::PlayerInBattle());
    Realtime().Disconnect();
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
        Frame::Paused(false);
    }
    ASSERT_TRUE(InBattle([&] { return other.CurrentRoom()->players.size() == 1 && StatTable::OnScreen(); }, {&other}));
    EXPECT_EQ(StatTable::State(), StatTable::TableState::BattleEnd);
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
    int paid = 0;
    for (int life = 0; life < 20; ++life) {
        Wounds::LifeBegins(*victim.vehicle);
        paid += Wounds::IsEarned(*victim.vehicle, *idle.vehicle);
    }
    EXPECT_GE(paid, 1);
    EXPECT_LE(paid, 9);
    BattleController::Instance->OnPlayerPropertiesChanged(idle.vehicle->data->playerId, {{"kl", 9}});
    EXPECT_EQ(idle.vehicle->statistics->kills, 0) << "they have brought him no points";
}

TEST_F(Battle, ADeadPlayerWhoAsksToLeaveCanStillStay) {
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
}
