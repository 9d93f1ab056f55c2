#include <gtest/gtest.h>

#include "engine/device/Device.h"
#include "engine/device/UnexpectedErrors.h"
#include "engine/net/UdpSocket.h"
#include "engine/objects/Scenes.h"
#include "engine/sprites/TextMesh.h"
#include "engine/widgets/ClickableItem.h"
#include "game/battle/bonuses/BonusDispatcher.h"
#include "game/battle/bonuses/BonusItem.h"
#include "game/battle/bonuses/BonusPoints.h"
#include "game/battle/bonuses/GoldRush.h"
#include "game/battle/connection/BattleConnectManager.h"
#include "game/battle/connection/Clanmate.h"
#include "game/battle/connection/GameDataBots.h"
#include "game/battle/connection/LostBattle.h"
#include "game/battle/connection/MatchMaker.h"
#include "game/battle/connection/RoomProperties.h"
#include "game/battle/course/BattleEvents.h"
#include "game/battle/course/GameDataBattle.h"
#include "game/battle/course/ScoreCounter.h"
#include "game/battle/course/SpawnPoints.h"
#include "game/battle/course/TankDataOf.h"
#include "game/battle/report/BattleStatisticsManager.h"
#include "game/battle/report/KeptReports.h"
#include "game/bots/population/BotDispatcher.h"
#include "game/foundation/events/EventInfo_U.h"
#include "game/foundation/tools/Format.h"
#include "game/gui/windows/MessageBox.h"
#include "game/hud/panels/StatTable.h"
#include "game/link/catalogue/GameDataCatalogues.h"
#include "game/link/profile/Clan.h"
#include "game/link/profile/GameDataModes.h"
#include "game/link/profile/ProfileSaving.h"
#include "game/options/GameData.h"
#include "game/peers/Peer.h"
#include "game/startup/Loading.h"
#include "game/vehicles/base/PublishedValues.h"
#include "game/vehicles/base/VehicleController.h"
#include "game/vehicles/consumables/ConsumableInfo.h"
#include "game/vehicles/consumables/EventInfo_IE.h"
#include "game/vehicles/shells/Hits.h"
#include "game/world/crash/CrashableObjectTree.h"
#include "harness/GameServerProgram.h"
#include "harness/Guest.h"
#include "tests/game/battle/BattleWithServers.h"

namespace {
using Disconnect::BattleConnectManager;
using Disconnect::PlayerDisconnectInfo;

constexpr int player = 1;  // the local player's number, if they have made the room
constexpr int gone = 77;   // the number of somebody who has left
constexpr int anothersProfile = 8;

void Destroy(int victim, int attacker) {
    constexpr int deadly = 100000;
    Dispatcher::Send(EventId::TankTakesDamage, TakenHit{victim, deadly, attacker});
}

struct Battle : testing::Test, BattleScene {
    ~Battle() override {
        Realtime().OfflineMode(false);
        Frame::DestroyEverything();
    }
};

// The way back to the hangar leads through that scene.
bool GoesHome() {
    return Scenes::ActiveName() == "LoadingScene";
}

// The player has just lost the connection to a battle of two.
struct WayBack : BattleWithServers {
    void SetUp() override {
        GameData::isBotsEnabled = false;
        ASSERT_NO_FATAL_FAILURE(BeginWith(other));
        room = Realtime().CurrentRoom()->name;
        Dispatcher::Subscribe(EventId::NetDisconnectWithCause, &*box, [this](const std::string& cause) { causes += cause; });
        Realtime().Disconnect();
        ASSERT_EQ(Shown(), Localizer::GetText("PhotonReconnect"));
    }

    void NobodyAnswers() { Realtime().regions[0].port = silent.Port(); }
    std::string Shown() const { return MessageBox::IsShown() ? std::string(box->textMesh->text) : "nothing"; }

    // Checks why the battle has ended, and the messages that the player sees and can close.
    void ExpectEnd(const std::string& cause, std::initializer_list<const char*> messages) {
        EXPECT_EQ(causes, cause);
        for (const char* key : messages) {
            EXPECT_EQ(Shown(), Localizer::GetText(key));
            box->OnButtonPushed(SceneObject::Create("btnOk")->Add<ClickableItem>());
        }
        EXPECT_EQ(Shown(), "nothing");
    }

    TestClient other{rooms.region};
    const UdpSocket silent{UdpAddress::Of("127.0.0.1", 0), /*batchSize=*/1};
    Ref<MessageBox> box = MessageBox::Instance;
    std::string room, causes;
};
}

// One player against bots, without any server.
TEST_F(Battle, RunsFromTheFirstSpawnToTheWayHome) {
    GameData::BattleDuration = 40;
    GameData::respawnTime = 2;
    ProfileInfo::playerName = "Anna, 7";  // the others get the name in a list with commas
    Realtime().OfflineMode(true);
    Load();
    ASSERT_TRUE(InBattle([] { return BattleController::PlayerInBattle() && BattleController::allVehicles.size() > 1; }));
    const auto me = BattleController::MyVehicle();
    EXPECT_EQ(me->statistics->playerName, "Anna, 7");
    const int enemy = BattleController::allVehicles.rbegin()->first;
    ASSERT_TRUE(BotDispatcher::IsBotId(enemy));
    ASSERT_TRUE(InBattle([&] { return BattleController::Vehicle(enemy)->IsAvailable(); }));

    // 1. A bot destroys the player, who returns after the countdown and takes revenge.
    Destroy(player, enemy);
    EXPECT_FALSE(me->IsAvailable());
    EXPECT_EQ(me->statistics->deaths, 1);
    EXPECT_EQ(BattleController::LastOffender(), enemy);
    ASSERT_TRUE(InBattle([] { return StatTable::State() == StatTable::TableState::AfterDeath && StatTable::OnScreen(); }));
    ASSERT_TRUE(InBattle([&] { return me->IsAvailable(); }));
    EXPECT_FALSE(StatTable::OnScreen());
    EXPECT_EQ(me->Armor(), fullArmor);
    ASSERT_TRUE(InBattle([&] { return BattleController::Vehicle(enemy)->IsAvailable(); }));
    Destroy(enemy, player);
    EXPECT_EQ(me->statistics->kills, 1);
    EXPECT_GT(me->statistics->score, 0);
    EXPECT_EQ(BattleController::LastOffender(), 0);

    // 2. A player who has left can still destroy a vehicle.
    ASSERT_TRUE(InBattle([&] { return BattleController::Vehicle(enemy)->IsAvailable(); }));
    Destroy(enemy, gone);
    EXPECT_FALSE(BattleController::Vehicle(enemy)->IsAvailable());

    // 3. Another player's time ends, and they begin their next battle in the same room.
    const auto statistics = BattleStatisticsManager::Instance;
    const auto begun = BattleController::Vehicle(enemy)->statistics, finished = Shared<PlayerStat>::Make(*begun);
    finished->playerId = gone;
    finished->score = 1'000'000;
    statistics->OutOfTimeVehicles[gone] = finished;
    // Many bots came and went before the connection was lost, so their rows have got ids below 0.
    for (int id = -950; id > -950 - GameData::maxPlayers; --id)
        statistics->OutOfTimeVehicles[id] = Shared<PlayerStat>::Make(id, 0, 1, "", "", /*vip=*/false, /*profileId=*/id, "");

    // 4. The battle ends by the clock, the table shows the result, and its button leads home.
    ASSERT_TRUE(InBattle([] { return BattleController::IsBattleFinished(); }));
    EXPECT_NEAR(BattleController::TimeInBattleNet(), 40, 0.1);
    ASSERT_TRUE(InBattle([] { return StatTable::State() == StatTable::TableState::BattleEnd; }));
    auto& stats = BattleStatisticsManager::BattleStats();
    EXPECT_EQ(stats[BattleCounter::ProperEndBattle], 1);
    EXPECT_EQ(stats[BattleCounter::Frags], 1);
    EXPECT_GE(stats[BattleCounter::Deaths], 1);  // the bots went on shooting
    EXPECT_LE(BattleStatisticsManager::MyVehicleRank, 5) << "the player has a place in it; 99 and more would stand for none";
    EXPECT_EQ(statistics->AllVehiclesStatsSorted.front(), finished);
    EXPECT_EQ(std::ranges::count(statistics->AllVehiclesStatsSorted, begun), 0) << "the other player has one place";
    EXPECT_EQ(std::ssize(statistics->AllVehiclesStatsSorted), GameData::maxPlayers) << "bots only get the rows that players leave";
    BattleController::ExitToHangar(/*normalExit=*/true);
    EXPECT_TRUE(InBattle(GoesHome));
}

// The others learn of it by the room's list, where the first two things are whole.
TEST_F(Battle, WhoeverJoinsLaterSeesWhatIsBroken) {
    Realtime().OfflineMode(true);
    Load();
    ASSERT_TRUE(InBattle([] { return BattleController::PlayerInBattle(); }));
    const auto scenery = Scenes::FindAll<CrashableObjectBase>(/*hiddenToo=*/true);
    scenery.at(2)->Crash({});
    EXPECT_TRUE(Within(3, [] { return RoomProperties::Here().BrokenScenery() == "001"; }));

    // Another player's tree may still be falling here, so it isn't removed at once.
    const auto tree = std::ranges::find_if(scenery, [](const auto& one) { return bool(one.template As<CrashableObjectTree>()); });
    Realtime().SetRoomProperties({{RoomKey::brokenScenery, "001" + std::string(tree - scenery.begin() - 3, '0') + "1"}});
    Pass(1);
    EXPECT_TRUE((*tree)->object.Active());
    EXPECT_TRUE(Within(5, [&] { return !(*tree)->object.Active(); }));
    EXPECT_FALSE(scenery.at(0)->IsCrashed());
}

// The same battle with a real game server, which pays for what the player has destroyed.
TEST_F(Battle, PaysForWhatWasDestroyed) {
    const GameServerProgram server;
    UseServer(server.Address(), server.SigningKey());
    Dispatcher::Send(EventId::ProfileServerChoosed);
    ASSERT_TRUE(InBattle([] { return GameData::ServerDataReceived(); }));
    bool saved = false;  // then the server has the same profile as the game
    ProfileInfo::SaveToServer({&*GameData::instance, [&](const Http::Response&, bool success) { saved = success; }});
    ASSERT_TRUE(InBattle([&] { return saved; }));
    const int silver = ProfileInfo::Silver(), experience = ProfileInfo::Experience();

    GameData::BattleDuration = 10;
    ProfileInfo::FuelRequired = 1;  // what the hangar takes for this map
    GameManager::SetMainVehicle({1, ProfileInfo::InstalledVehicleUpgrades()});
    Realtime().OfflineMode(true);
    Load();
    ASSERT_TRUE(InBattle([] { return BattleController::PlayerInBattle() && BattleController::allVehicles.size() > 1; }));
    const int enemy = BattleController::allVehicles.rbegin()->first;
    ASSERT_TRUE(InBattle([&] { return BattleController::Vehicle(enemy)->IsAvailable(); }));
    Destroy(enemy, player);
    // The server pays no more than a player can earn in the time that passes on its own clock.
    std::this_thread::sleep_for(std::chrono::milliseconds(1500));
    ASSERT_TRUE(InBattle([] { return BattleController::IsBattleFinished(); }));
    EXPECT_TRUE(InBattle([&] { return ProfileInfo::Silver() > silver && ProfileInfo::Experience() > experience; }));
}

// The room is old: it is closed, and no list shows it. Players who were in it may still return.
TEST_F(BattleWithServers, ADroppedPlayerComesBackUnchanged) {
    GameData::isBotsEnabled = false;
    TestClient other(rooms.region);
    ASSERT_NO_FATAL_FAILURE(BeginWith(other));
    const std::string room = Realtime().CurrentRoom()->name;
    Realtime().SetRoomOpen(false);
    Realtime().SetRoomVisible(false);

    const auto before = BattleController::MyVehicle();
    before->published->Publish(KeyForScore, 35);
    before->Armor(200);
    const Vec3 place = before->object.Position();
    const float clock = BattleController::TimeInBattleNet();

    // The connection drops because the game goes into the background, where it may not stay open.
    Realtime().backgroundTimeout = 0;
    Realtime().Paused(true);
    ASSERT_TRUE(InBattle([] { return !BattleController::PlayerInBattle(); }, {&other}));
    EXPECT_EQ(BattleStatisticsManager::BattleStats()[BattleCounter::EarnedExperience], 35) << "even if the player never comes back";
    ASSERT_TRUE(InBattle([] { return BattleController::PlayerInBattle(); }, {&other}));
    const auto after = BattleController::MyVehicle();
    EXPECT_EQ(Realtime().CurrentRoom()->name, room);
    EXPECT_EQ(BattleController::MyPlayerId(), 3) << "as the third player who has come";
    EXPECT_EQ(after->statistics->score, 35);
    EXPECT_EQ(after->Armor(), 200);
    EXPECT_LT(Distance(after->object.Position(), place), 2);
    EXPECT_LT(BattleController::TimeInBattleNet(), clock + 20) << "the clock stands still while the player is away";
    EXPECT_EQ(BattleController::allVehicles.size(), 1u) << "the old one is gone";
    EXPECT_FALSE(BattleConnectManager::Instance->GetStoredValue<DisconnectCause>("DisconnectCause")) << "a later drop has its own";

    // A player who leaves on purpose says so, and no place is kept for them.
    BattleController::EndBattle(BattleController::EndBattleCause::Manually);
    ASSERT_TRUE(InBattle([&] { return other.CurrentRoom()->players.size() == 1; }, {&other}));
    EXPECT_TRUE(BattleController::IsBattleFinished());
}

// No device shows a vehicle that is far above the level of its room, not even its own player's device.
TEST_F(BattleWithServers, AfterACrashAPlayerReturnsOnlyWithAVehicleOfThatGroup) {
    Load();
    ASSERT_TRUE(InBattle([] { return BattleController::PlayerInBattle(); }));
    const auto map = static_cast<MapId>(RoomProperties::Here().Map());
    const int group = GameManager::vehicleGroup;
    for (const int groupsAbove : {0, 3}) {
        GameManager::vehicleGroup = group;
        LostBattle::Remember();
        GameManager::vehicleGroup += groupsAbove;
        EXPECT_EQ(LostBattle::TakeWayBack(map).room, groupsAbove ? "" : Realtime().CurrentRoom()->name);
    }
}

TEST_F(Battle, NobodyAppearsInAnOpponentsGunshot) {
    constexpr float gunsReach = 60;  // metres up to which a car's gun fires by itself
    GameData::isBotsEnabled = false;
    Realtime().OfflineMode(true);
    Load();
    ASSERT_TRUE(InBattle([] { return BattleController::PlayerInBattle(); }));
    const auto me = BattleController::MyVehicle();
    // In a deathmatch, the player is an opponent of everybody who appears. They wait at one spawn point after the other.
    for (const auto& waiting : std::vector(SpawnPoints::instance->Points[0])) {
        me->object.Position(waiting->Position());
        const auto point = SpawnPoints::instance->GetRandomPoint(0);
        EXPECT_GT(Distance(point->Position(), waiting->Position()), gunsReach);
        ASSERT_TRUE(InBattle([end = Now::time + SpawnPoints::SPAWN_POINT_CD] { return Now::time > end; }));
    }

    // If all points are in gunshot, the farthest is chosen.
    float aside = SpawnPoints::CHECK_RADIUS;
    for (const auto& point : SpawnPoints::instance->Points[0]) point->Position(me->object.Position() + Vec3::Right * (aside += 2));
    ASSERT_LT(aside, SpawnPoints::GUNSHOT);
    EXPECT_EQ(SpawnPoints::instance->GetRandomPoint(0), SpawnPoints::instance->Points[0].back());
}

// Another player has made a room, and the local player looks for a battle.
struct RoomOfAnother : BattleWithServers {
    void Begin(GameData::GameMode mode) {
        GameData::isBotsEnabled = withBots;
        GameData::gameModes = {mode};
        GameData::Mode(mode);
        other.applicationId = "Drovane";
        other.Connect(GameManager::NetRoomVersion());
        ASSERT_TRUE(Until({&other}, [&] { return other.IsInLobby(); }));
        RoomOptions options;
        options.open = open;
        options.properties = {{RoomKey::map, 2},
                              {RoomKey::level, Matchmaking::MatchMaker::SANDBOX_MATCHMAKING_GROUP},
                              {RoomKey::mode, int(mode)},
                              {RoomKey::created, created},
                              {RoomKey::teams, std::vector<Matchmaking::RoomCountryInfo>(2)}};
        options.lobbyProperties = {RoomKey::map, RoomKey::level, RoomKey::mode, RoomKey::teams};
        other.CreateRoom(options);
        ASSERT_TRUE(Until({&other}, [&] { return other.CurrentRoom(); }));
        room = other.CurrentRoom()->name;
        Load();
    }
    // Slower than InBattle, so that the servers' messages arrive although the game's own clock runs ahead.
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
    void GiveTeam(int team) { SendEvent(other, EventId::TakeYourTeamId, EventInfo_I(team)); }
    static int BringBot(RealtimeClient& master) {  // returns its player id
        const ViewId view = master.AllocateSceneViewId();
        const auto model = GameData::vehicleInfos.at(1);
        TankData bot = *BattleController::MyVehicle()->data;
        bot.playerId = view + BotDispatcher::DEFAULT_BOT_ID;
        const NetValue::Array data{model->TemplateNameBot(), bot, /*behaviour=*/0, /*leavesAt=*/1e9, model->id, Vec3{0, 50, 0}, Quat{}};
        master.RaiseEvent(uint8_t(BattleController::BattleEvent::BotSpawn), NetValue::Table{{"botPhotonId", view}, {"data", data}},
                          {.receivers = Receivers::All});
        return bot.playerId;
    }
    static std::string KeyOfBot(int bot, const char* of) { return std::string(RoomKey::ofBot) + of + std::to_string(bot); }
    static bool RunsBot(int bot) {
        const auto vehicle = BattleController::Vehicle(bot);
        return vehicle && vehicle->IsAvailable() && vehicle->IsMine();
    }

    static constexpr int otherPlayer = 1;  // they have made the room
    TestClient other{rooms.region};
    std::string room;
    bool open = true;
    bool withBots = false;  // in the local player's own battles
    double created = 1e9;   // by the room server's clock, which begins at 0; a time in the future counts as now
};

TEST_F(RoomOfAnother, IsLeftForABattleIfItsMasterGivesNoTeam) {
    ASSERT_NO_FATAL_FAILURE(Begin(GameData::GameMode::Team));
    ASSERT_TRUE(InBattle([&] { return HasCome(); }, {&other}));
    ASSERT_TRUE(InBattle(GoesHome, {&other}));
    EXPECT_TRUE(log.Has(Log::Level::Warning, "Another battle is looked for: NoResponseFromMaster"));
    Load();  // as the loading scene does
    EXPECT_TRUE(InBattle([&] { return BattleController::PlayerInBattle() && Realtime().CurrentRoom()->name != room; }, {&other}));
}

// The other player began at the last spawn point and has driven far away since. A slow device learns of that before it can show their
// vehicle. Only the point where they began is free then, because they are near all others.
TEST_F(RoomOfAnother, IsEnteredOutOfTheOthersGunshot) {
    ASSERT_NO_FATAL_FAILURE(Begin(GameData::GameMode::Deathmatch));
    auto& points = SpawnPoints::instance->Points[0];
    const Vec3 began = points.back()->Position(), now = began + Vec3::Right * 300;
    for (const auto& point : points)
        if (point != points.back()) point->Position(now + Vec3::Right * (SpawnPoints::CHECK_RADIUS + 1));

    TankData theirs = TankDataOf(GameData::vehicleInfos.at(1)->baseParams);
    theirs.playerId = otherPlayer;
    theirs.profileId = anothersProfile;
    const ViewId view = BringVehicle(other, theirs, began, HeardBy::LatecomersToo);
    ASSERT_TRUE(InSlowBattle([&] {
        TellPlace(other, view, now);
        std::this_thread::sleep_for(std::chrono::milliseconds(30));
        return BattleController::PlayerInBattle();
    }));
    EXPECT_LT(Distance(BattleController::MyVehicle()->object.Position(), began), 30);
}

// Another battle would cost the player fuel again.
TEST_F(RoomOfAnother, KeepsAPlayerWhoHasATeamFromItsFormerMaster) {
    ASSERT_NO_FATAL_FAILURE(Begin(GameData::GameMode::Team));
    TestClient next{rooms.region};
    next.applicationId = "Drovane";
    next.Connect(GameManager::NetRoomVersion());
    ASSERT_TRUE(Until({&other, &next}, [&] { return next.IsInLobby(); }));
    next.JoinRoom(room);
    ASSERT_TRUE(Until({&other, &next}, [&] { return HasCome(); }));  // before the player, and so becomes the next master
    ASSERT_TRUE(InBattle([&] { return other.CurrentRoom()->players.size() == 3; }, {&other, &next}));
    GiveTeam(1);
    other.Disconnect();
    ASSERT_TRUE(InBattle([] { return BattleController::PlayerInBattle() || GoesHome(); }, {&next}));
    ASSERT_FALSE(GoesHome());
    EXPECT_TRUE(next.IsMaster());
    EXPECT_EQ(Realtime().CurrentRoom()->name, room);
    EXPECT_EQ(BattleController::MyPlayerTeamId(), 1);
}

TEST_F(RoomOfAnother, TellsWhatPlayersWonWhoLeftBeforeThisOneCame) {
    Realtime().longestWay = 0.3;  // seconds after which the master's figures replace what was seen here, if they differ
    created = 0.1;                // as old as the server, so much can have been won there
    ASSERT_NO_FATAL_FAILURE(Begin(GameData::GameMode::Team));
    ASSERT_TRUE(InSlowBattle([&] { return HasCome(); }));
    other.SetRoomProperties({{RoomKey::pointsOfGone, NetValue::Array{300, 20}}});
    GiveTeam(1);
    const auto areTold = [](int mine, int enemies) {
        return std::pair(ScoreCounter::FriendTeamScore, ScoreCounter::EnemyTeamScore) == std::pair(mine, enemies);
    };
    EXPECT_TRUE(InSlowBattle([&] { return areTold(20, 300); }));
    other.SetRoomProperties({{RoomKey::pointsOfGone, NetValue::Array{9'000'000, 20}}});
    EXPECT_TRUE(InSlowBattle([] { return ScoreCounter::EnemyTeamScore > 300; }));
    EXPECT_LT(ScoreCounter::EnemyTeamScore, 900'000) << "more than anybody can have won";

    // While the master looks at another application, the player takes over.
    other.Paused(true);
    ASSERT_TRUE(InSlowBattle([] { return Realtime().IsMaster(); }));
    Pass(3);
    EXPECT_GT(ScoreCounter::EnemyTeamScore, 300) << "they still count for the one who fought then";

    other.Disconnect();
    EXPECT_TRUE(InSlowBattle([&] { return areTold(0, 0); })) << "nobody is left who fought before this player came";
}

TEST_F(RoomOfAnother, IsFreeOfAMastersLiesOnceTheyHaveGone) {
    ASSERT_NO_FATAL_FAILURE(Begin(GameData::GameMode::Team));
    ASSERT_TRUE(InSlowBattle([&] { return HasCome(); }));
    // Places kept for ever, for players who were never there.
    std::vector<PlayerDisconnectInfo> kept(20, {.InnerId = 66, .ReconnectTill = 1e9f, .TeamId = 0});
    for (size_t i = 0; i < kept.size(); i += 2) kept[i].TeamId = 1;
    other.SetRoomProperties({{RoomKey::busyList, kept}, {RoomKey::reservedPlaces, 20}, {RoomKey::bonuses, 1000}});
    other.Disconnect();
    ASSERT_TRUE(InSlowBattle([] { return BattleController::PlayerInBattle(); })) << "though the other never gave a team";
    const auto left = Realtime().RoomProperty(RoomKey::busyList).As<std::vector<PlayerDisconnectInfo>>();
    EXPECT_LT(std::ssize(left), GameData::maxPlayers);
    EXPECT_LT(left[0].ReconnectTill, Realtime().Time() + GameData::reconnectTimeout + 1);
    EXPECT_LT(Realtime().RoomProperty(RoomKey::bonuses).As<int>(), 1000);
}

// The player's battles have bots, but this room's master makes none.
TEST_F(RoomOfAnother, IsLeftForABattleIfNobodyFightsThere) {
    withBots = true;
    ASSERT_NO_FATAL_FAILURE(Begin(GameData::GameMode::Deathmatch));
    ASSERT_TRUE(InSlowBattle([&] { return HasCome(); }));
    GiveTeam(1);
    ASSERT_TRUE(InBattle([] { return BattleController::PlayerInBattle(); }, {&other}));
    EXPECT_EQ(BattleController::MyPlayerTeamId(), 0) << "the only one in a deathmatch";
    ASSERT_EQ(Realtime().CurrentRoom()->name, room);
    ASSERT_TRUE(InBattle([&] { return BattleController::PlayerInBattle() && Realtime().CurrentRoom()->name != room; }, {&other}));
    EXPECT_TRUE(InBattle([&] { return BattleController::allVehicles.size() > 1; }, {&other}));
}

// The other player may have destroyed several vehicles before, so a newcomer believes their 300 points.
TEST_F(RoomOfAnother, KeepsThePointsFromBeforeThePlayerCame) {
    ASSERT_NO_FATAL_FAILURE(Begin(GameData::GameMode::Deathmatch));
    other.SetPlayerProperties({{KeyForScore, 300}});
    ASSERT_TRUE(InSlowBattle([] { return BattleController::PlayerInBattle(); }));
    TankData theirs = *BattleController::MyVehicle()->data;
    theirs.playerId = otherPlayer;
    theirs.profileId = anothersProfile;
    BringVehicle(other, theirs);
    ASSERT_TRUE(
        InSlowBattle([] { return BattleController::Vehicle(otherPlayer) && BattleController::Vehicle(otherPlayer)->IsInitialized(); }));
    EXPECT_EQ(BattleController::Vehicle(otherPlayer)->statistics->score, 300);

    // After a minute, no old news can still be on its way. Nobody has seen how the new points were won.
    Pass(61);
    other.SetPlayerProperties({{KeyForScore, 9000}});
    ASSERT_TRUE(
        InSlowBattle([] { return Realtime().CurrentRoom()->players.at(otherPlayer).properties.at(KeyForScore).As<int>() == 9000; }));
    EXPECT_EQ(BattleController::Vehicle(otherPlayer)->statistics->score, 300);
}

// What a hostile master does to the battle ends when they leave, and does no harm until then.
TEST_F(RoomOfAnother, IsStillABattleThoughItsMasterIsHostile) {
    using Effect = VehicleEffect;
    ASSERT_NO_FATAL_FAILURE(Begin(GameData::GameMode::Deathmatch));
    ASSERT_TRUE(InSlowBattle([] { return BattleController::PlayerInBattle(); }));
    const auto me = BattleController::MyVehicle();

    // 1. The master lays traps wherever the player is.
    for (int i = 0; i < 5; ++i) {
        const NetValue::Array trap{"Bonus_Landmine", me->object.Position(), /*isMapBonus=*/true, BonusInfo{.pointIndex = 1}};
        other.RaiseEvent(uint8_t(BattleController::BattleEvent::BonusSpawn),
                         NetValue::Table{{"bonusPhotonId", other.AllocateSceneViewId()}, {"data", trap}});
        SendEvent(other, EventId::ItemTaken, TakenItem{BonusType::Landmine, /*amount=*/0, me->data->playerId});
    }

    // 2. The master makes a bot that nothing can hurt.
    const int bot = BringBot(other);
    const auto made = [&] { return BattleController::Vehicle(bot); };
    ASSERT_TRUE(InSlowBattle([&] { return made() && made()->IsInitialized(); }));
    EXPECT_EQ(me->MaxSpeedPure(), plainSpeed) << "no trap has caught the player";
    EXPECT_TRUE(BonusDispatcher::BonusItems().empty());
    constexpr float nearlyStanding = 1;
    other.SetRoomProperties(
        {{made()->published->PropertyKey(KeyForDamageRatio), 0.f}, {made()->published->PropertyKey(KeyForSpeed), nearlyStanding}});
    constexpr float noDamage = 0, forEver = 1e6f;
    SendEvent(other, EventId::TankEffectApply,
              EventInfo_IE(bot, Effect(/*id=*/1, Effect::ParameterType::TakenDamageRatio, Effect::ModifierType::Fixed, noDamage, forEver,
                                       other.Time(), BonusType::Consumable, IEIcon::None, /*consumableId=*/0)));
    ASSERT_TRUE(InSlowBattle([&] { return made()->MaxSpeedPure() == nearlyStanding; })) << "the master may say so";

    // 3. The master claims any number of points, then lets the bot fall over. That brings no more points than one kill.
    TankData theirs = *me->data;
    theirs.playerId = theirs.profileId = otherPlayer;
    BringVehicle(other, theirs);
    ASSERT_TRUE(
        InSlowBattle([] { return BattleController::Vehicle(otherPlayer) && BattleController::Vehicle(otherPlayer)->IsInitialized(); }));
    const auto score = [] { return BattleController::Vehicle(otherPlayer)->statistics->score; };
    other.SetPlayerProperties({{KeyForScore, 9'000'000}});
    ASSERT_TRUE(InSlowBattle([&] { return score() > 0; }));
    const int before = score();
    SendEvent(other, EventId::TankKilled, Kill{bot, otherPlayer});
    ASSERT_TRUE(InSlowBattle([late = Now::time + 0.5] { return Now::time > late; }));
    EXPECT_LE(score(), before + BonusDispatcher::ExperienceBonusAmount(made(), BattleController::Vehicle(otherPlayer), /*instant=*/true));

    other.Disconnect();
    ASSERT_TRUE(InSlowBattle([&] { return Realtime().IsMaster() && made()->MaxSpeedPure() == plainSpeed; }));
    EXPECT_EQ(made()->TakenDamageRatio(), 1);
}

// This device becomes the master while it is still setting up the last one's bot. That master has also written values for a bot that is
// made only later.
TEST_F(RoomOfAnother, LeavesABotItsArmourAndKillsWhenItsMasterGoes) {
    ASSERT_NO_FATAL_FAILURE(Begin(GameData::GameMode::Deathmatch));
    ASSERT_TRUE(InSlowBattle([] { return BattleController::PlayerInBattle(); }));
    const int left = BringBot(other), next = BotDispatcher::DEFAULT_BOT_ID + ViewIds::OfRoom(Realtime().LocalPlayerNumber(), 1);
    for (const int bot : {left, next})
        other.SetRoomProperties(
            {{KeyOfBot(bot, KeyForHealth), 10}, {KeyOfBot(bot, KeyForKills), 3}, {KeyOfBot(bot, KeyForDamageRatio), 0.f}});
    other.Disconnect();
    ASSERT_TRUE(InSlowBattle([&] { return RunsBot(left); }));
    ASSERT_EQ(BringBot(Realtime()), next);
    ASSERT_TRUE(InSlowBattle([&] { return RunsBot(next); }));
    for (const auto& [bot, armour, kills] : {std::tuple(left, 10, 3), {next, fullArmor, 0}}) {
        const auto vehicle = BattleController::Vehicle(bot);
        EXPECT_EQ(vehicle->Armor(), armour);
        EXPECT_EQ(vehicle->statistics->kills, kills);
        EXPECT_EQ(vehicle->TakenDamageRatio(), 1);
    }
}

// One of the bots is still being set up when this device becomes the master.
TEST_F(RoomOfAnother, GivesATeamNoPointsThatAMasterMadeUpForItsBots) {
    ASSERT_NO_FATAL_FAILURE(Begin(GameData::GameMode::Team));
    ASSERT_TRUE(InSlowBattle([&] { return HasCome(); }));
    GiveTeam(0);
    ASSERT_TRUE(InSlowBattle([] { return BattleController::PlayerInBattle(); }));
    const int ready = BotDispatcher::DEFAULT_BOT_ID + ViewIds::OfRoom(otherPlayer, 1), late = ready + ViewIds::step;
    for (const int bot : {ready, late})
        other.SetRoomProperties({{KeyOfBot(bot, KeyForHealth), 10}, {KeyOfBot(bot, KeyForScore), 9'000'000}});
    ASSERT_EQ(BringBot(other), ready);
    ASSERT_TRUE(InSlowBattle([&] { return BattleController::Vehicle(ready) && BattleController::Vehicle(ready)->IsInitialized(); }));
    ScoreCounter::Witness(BattleController::Vehicle(ready), 100);
    ASSERT_EQ(BringBot(other), late);
    other.Disconnect();
    for (const auto& [bot, seen] : {std::pair(late, 0), {ready, 100}}) {
        ASSERT_TRUE(InSlowBattle([&] { return RunsBot(bot); }));
        const auto vehicle = BattleController::Vehicle(bot);
        EXPECT_EQ(vehicle->statistics->score, seen);
        ScoreCounter::ScoreInto(vehicle, 10);
        EXPECT_EQ(vehicle->statistics->score, seen + 10);
    }
    EXPECT_EQ(ScoreCounter::FriendTeamScore, 120);
}

// The player touches a bonus just as the master's connection breaks, which the server notices only seconds later.
TEST_F(RoomOfAnother, GetsFromItsNextMasterWhatTheLastOneCouldNotGive) {
    ASSERT_NO_FATAL_FAILURE(Begin(GameData::GameMode::Deathmatch));
    ASSERT_TRUE(InSlowBattle([] { return BattleController::PlayerInBattle(); }));
    const int silver = ProfileInfo::Silver();
    const NetValue::Array data{"Bonus_Silver", BattleController::MyVehicle()->object.Position(), /*isMapBonus=*/false,
                               BonusInfo{.amount = 120, .ownerId = otherPlayer}};
    other.RaiseEvent(uint8_t(BattleController::BattleEvent::BonusSpawn),
                     NetValue::Table{{"bonusPhotonId", other.AllocateSceneViewId()}, {"data", data}});
    const auto& items = BonusDispatcher::BonusItems();
    ASSERT_TRUE(InSlowBattle([&] { return !items.empty() && items.front()->IsTaken(); }));
    EXPECT_EQ(ProfileInfo::Silver(), silver);
    other.Disconnect();
    EXPECT_TRUE(InSlowBattle([&] { return ProfileInfo::Silver() == silver + 120; }));
}

// The master's friend has come after the player. Each of the two is believed in what concerns only themselves. Together they try
// to get more.
TEST_F(RoomOfAnother, GivesNoPointsToAFriendWhomItsMasterHelps) {
    constexpr int master = 1, mastersFriend = 3;  // their numbers
    created = 0.1;                                // as old as the server, so much can have been won there
    ASSERT_NO_FATAL_FAILURE(Begin(GameData::GameMode::Deathmatch));
    ASSERT_TRUE(InSlowBattle([] { return BattleController::PlayerInBattle(); }));
    const auto me = BattleController::MyVehicle();
    const int mine = me->data->playerId;
    std::this_thread::sleep_for(std::chrono::seconds(4));  // time in which the friend could have won points, if they had been there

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
        TankData theirs = *me->data;
        theirs.playerId = theirs.profileId = player;
        const ViewId view = BringVehicle(client, theirs, place);
        await([&] {
            TellPlace(client, view, place);
            return BattleController::Vehicle(player) && BattleController::Vehicle(player)->IsAvailable();
        });
    };
    comes(other, master);
    comes(companion, mastersFriend);
    const auto friendsVehicle = BattleController::Vehicle(mastersFriend);
    int marks = 0;
    const auto deliver = [&] {  // waits for all that both have sent; the room keeps the order
        for (TestClient* client : {&other, &companion}) {
            client->SetPlayerProperties({{"mark", ++marks}});
            await([&, number = client->LocalPlayerNumber()] {
                const NetValue::Table& told = Realtime().CurrentRoom()->players.at(number).properties;
                return told.contains("mark") && told.at("mark").As<int>() == marks;
            });
        }
    };
    const auto drop = [&](const std::string& kind, int amount, Vec3 at) {
        const ViewId view = other.AllocateSceneViewId();
        const NetValue::Array data{kind, at, /*isMapBonus=*/false, BonusInfo{.amount = amount, .ownerId = mine}};
        other.RaiseEvent(uint8_t(BattleController::BattleEvent::BonusSpawn), NetValue::Table{{"bonusPhotonId", view}, {"data", data}});
        deliver();
        return view;
    };

    // 1. Points from before the friend was there.
    companion.SetPlayerProperties({{KeyForScore, 500}});
    deliver();
    EXPECT_EQ(friendsVehicle->statistics->score, 0);

    // 2. A gold rush's pot that nobody has dropped, laid under the player. Each pot would move them elsewhere and prolong the battle, which
    // would never end.
    drop("Bonus_GoldRush", 1, me->object.Position());
    EXPECT_TRUE(BonusDispatcher::BonusItems().empty());

    // 3. The bonus that the player leaves when destroyed, once laid under the friend, and once worth more than the player was.
    Dispatcher::Send(EventId::TankKilled, Kill{mine, mastersFriend});
    const int earned = friendsVehicle->statistics->score;
    EXPECT_EQ(earned, BonusDispatcher::ExperienceBonusAmount(me, friendsVehicle, /*instant=*/true));
    for (const ViewId bonus : {drop("Bonus_Experience", 50, place), drop("Bonus_Experience", 1'000'000, me->object.Position())}) {
        ASSERT_TRUE(InBattle([late = Now::realTime + 0.5] { return Now::realTime > late; }, {&other, &companion}));
        SendEvent(companion, EventId::TryingTakeItem, BonusRequest{bonus, mastersFriend});
    }
    deliver();
    EXPECT_EQ(friendsVehicle->statistics->score, earned);
    drop("Bonus_Experience", 50, me->object.Position());  // in the right place, and worth no more than the player was, so it appears
    await([&] { return !BonusDispatcher::BonusItems().empty(); });

    // 4. The player destroys the friend, who names the master as the attacker.
    const int kills = me->statistics->kills;
    for (int i = 0; i < fullArmor / plainDamage; ++i) {
        Hits::SendDamage(friendsVehicle, plainDamage, mine, GunShellInfo::ShellType::Usual);
        SendEvent(companion, EventId::TankDamageApplied, AppliedDamage{mastersFriend, plainDamage, mine});
    }
    SendEvent(companion, EventId::TankKilled, Kill{mastersFriend, master});
    deliver();
    EXPECT_EQ(me->statistics->kills, kills + 1);
    EXPECT_EQ(BattleController::Vehicle(master)->statistics->score, 0);
}

// The player waits a while for a room that is about to open. Otherwise friends who start at the same time would fight in two rooms.
TEST_F(RoomOfAnother, IsWaitedForWhileItOpens) {
    open = false;
    withBots = true;
    ASSERT_NO_FATAL_FAILURE(Begin(GameData::GameMode::Deathmatch));
    ASSERT_TRUE(InSlowBattle([] { return Realtime().IsInLobby(); }));
    const double since = Now::time;
    ASSERT_TRUE(InSlowBattle([&] { return Now::time > since + 1; }));
    EXPECT_FALSE(Realtime().CurrentRoom());
    other.SetRoomOpen(true);
    EXPECT_TRUE(InSlowBattle([&] { return HasCome(); }));
}

TEST_F(RoomOfAnother, IsLeftAloneWhenItStaysClosed) {
    open = false;
    ASSERT_NO_FATAL_FAILURE(Begin(GameData::GameMode::Deathmatch));
    ASSERT_TRUE(InBattle([] { return Realtime().CurrentRoom(); }, {&other}));
    EXPECT_NE(Realtime().CurrentRoom()->name, room);
}

// Anybody could claim to be in the player's clan, so that the player's shots would spare them.
TEST_F(BattleWithServers, AClanmateIsOneOnlyIfTheGameServerSaysSo) {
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
    TankData theirs = *BattleController::MyVehicle()->data;
    theirs.playerId = 2;
    theirs.profileId = anothersProfile;
    theirs.clanName = "Wolves";
    BringVehicle(peer, theirs);
    ASSERT_TRUE(InBattle([&] { return BattleController::Vehicle(2) && BattleController::Vehicle(2)->IsInitialized(); }, {&peer}));
    const auto vehicle = BattleController::Vehicle(2);
    // Only the request that asks whether somebody is a clanmate names the room.
    const auto isAsked = [&] { return std::ranges::any_of(Bodies(), [](auto& body) { return body.find("room=") != body.npos; }); };
    ASSERT_TRUE(InBattle([&] { return isAsked() && !vehicle->IsMainsFriend(); }, {&peer}));
    ASSERT_TRUE(InBattle([late = Now::realTime + 5] { return Now::realTime > late; }, {&peer}));
    EXPECT_FALSE(vehicle->IsMainsFriend());

    // If the answer gets lost, the game asks again. Until then, the other player may really be a clanmate, whose own device ignores the
    // player's hits. That isn't cheating.
    answers["/player/info"] = {"", 502};
    vehicle->data->clanName = "Wolves";
    ConfirmClanmate(vehicle);
    vehicle->IsAvailable(true);
    constexpr int moreThanTheirArmour = 10;  // hits
    for (int i = 0; i < moreThanTheirArmour; ++i) Hits::SendDamage(vehicle, plainDamage, player, GunShellInfo::ShellType::Usual);
    EXPECT_EQ(Peers::Credit::KillerOf(2, gone), player) << "if the other is none, the kill is the player's, whoever is named";
    const size_t asked = Bodies().size();
    ASSERT_TRUE(InBattle([&] { return Bodies().size() > asked + 1; }, {&peer}));
    EXPECT_FALSE(vehicle->IsMainsFriend());
    answer(true);
    EXPECT_TRUE(InBattle([&] { return vehicle->IsMainsFriend(); }, {&peer}));
    EXPECT_EQ(vehicle->statistics->clanName, "Wolves");
    EXPECT_FALSE(MayBeClanmate(vehicle));
    EXPECT_EQ(BattleController::MyVehicle()->statistics->kills, 0);
}

// Anybody can show a vehicle with the player's profile. Only the game server knows whether the player is also playing on another device.
TEST_F(BattleWithServers, APlayerGivesWayToTheSameProfileOnlyIfTheGameServerKnowsOfASecondDevice) {
    Device::DebugBuild(false);  // developers may meet themselves
    GameData::gameModes = {GameData::GameMode::Deathmatch};
    GameData::Mode(GameData::GameMode::Deathmatch);
    GameData::isBotsEnabled = false;
    TestClient peer(rooms.region);
    ASSERT_NO_FATAL_FAILURE(BeginWith(peer));
    const std::string room = Realtime().CurrentRoom()->name;
    TankData theirs = *BattleController::MyVehicle()->data;
    theirs.playerId = 2;
    BringVehicle(peer, theirs, {0, 50, 0}, HeardBy::LatecomersToo);

    for (const bool playsElsewhere : {false, true}) {
        SCOPED_TRACE(playsElsewhere);
        BattleController::EndBattle(BattleController::EndBattleCause::Manually);
        BattleController::ExitToHangar(/*normalExit=*/true);
        ASSERT_TRUE(InBattle([&] { return GoesHome() && peer.CurrentRoom()->players.size() == 1; }, {&peer}));
        Json start = Json::parse(answers["/battle/start"].body);
        start["playsElsewhere"] = playsElsewhere;
        answers["/battle/start"] = {start.dump()};
        Load();
        ProfileInfo::profileId = theirs.profileId;  // on the way home, the game has started again without a profile
        ProfileInfo::accomplishedTutorials[Tutorials::battleTutorial] = true;
        ASSERT_TRUE(InBattle([&] { return peer.CurrentRoom()->players.size() == 2; }, {&peer}));
        ASSERT_TRUE(InBattle([&] { return BattleController::PlayerInBattle() || peer.CurrentRoom()->players.size() == 1; }, {&peer}));
        ASSERT_EQ(BattleController::PlayerInBattle(), !playsElsewhere);
        if (!playsElsewhere) {
            EXPECT_EQ(Realtime().CurrentRoom()->name, room);
        }
    }
    EXPECT_TRUE(InBattle(GoesHome, {&peer}));
    Log::MayTell({"no usable game server", "No connection to the server"});  // when the game started again
}

// Otherwise they would apply the effect to a value that already includes it.
TEST_F(BattleWithServers, OthersHearOfAnEffectBeforeTheValueThatItHasChanged) {
    GameData::isBotsEnabled = false;
    TestClient other(rooms.region);
    ASSERT_NO_FATAL_FAILURE(BeginWith(other));
    const auto order = [&] {  // E for each event, S for each change of the player's speed
        std::string letters;
        for (const std::string& line : other.heard) {
            if (line.starts_with(Format("event {0} ", int{Dispatcher::DISPATCHER_EVENT_CODE}))) letters += 'E';
            if (line.starts_with("player 1 ") && line.find(KeyForSpeed) != line.npos) letters += 'S';
        }
        return letters;
    };

    other.heard.clear();
    using Effect = VehicleEffect;
    constexpr float twice = 2, seconds = 0.2f;
    BattleController::MyVehicle()->ApplyEffect(Effect(/*id=*/0, Effect::ParameterType::Speed, Effect::ModifierType::Product, twice, seconds,
                                                      /*startTime=*/0, BonusType::Boost, IEIcon::None, /*consumableId=*/0));
    ASSERT_TRUE(InBattle([&] { return order().size() >= 4; }, {&other})) << other.All();
    EXPECT_EQ(order(), "ESES") << "when it begins, and when it ends";
}

// A player who waits where a bonus appears may see it a moment after the master. If it went first, they would never learn who got it.
TEST_F(BattleWithServers, OthersHearWhoHasTouchedABonusBeforeItGoes) {
    GameData::isBotsEnabled = false;
    TestClient other(rooms.region);
    ASSERT_NO_FATAL_FAILURE(BeginWith(other));
    const auto heard = [&](const std::string& start) {
        return std::ranges::find_if(other.heard, [&](const std::string& line) { return line.starts_with(start); });
    };

    other.heard.clear();
    const Vec3 place = BattleController::MyVehicle()->object.Position();
    BonusDispatcher::Instance->BonusSpawn("Bonus_Silver", place, Realtime().AllocateSceneViewId(), /*isMapBonus=*/false, {});
    ASSERT_TRUE(InBattle([&] { return heard("destroyed") != other.heard.end(); }, {&other})) << other.All();
    EXPECT_TRUE(heard(Format("event {0} ", int{Dispatcher::DISPATCHER_EVENT_CODE})) < heard("destroyed")) << other.All();
}

// Creating a vehicle takes a few frames, so its first hits can arrive before it stands here.
TEST_F(BattleWithServers, AHitByAVehicleThatIsNotHereYetIsNoRefusal) {
    GameData::isBotsEnabled = false;
    TestClient other(rooms.region);
    ASSERT_NO_FATAL_FAILURE(BeginWith(other));
    constexpr int me = 1, attacker = 2, damage = 10, hits = 1;
    other.Call(BattleController::Instance->NetView()->Id(), "Hit",
               {int(EventId::ShellHit), me, damage, attacker, int(GunShellInfo::ShellType::Usual), hits, Vec3{}});
    other.SetPlayerProperties({{"mark", 1}});
    ASSERT_TRUE(InBattle([&] { return Realtime().CurrentRoom()->players.at(attacker).properties.contains("mark"); }, {&other}));
    EXPECT_FALSE(log.Has(Log::Level::Warning, "Refusal"));
}

// The others have left while the player was away. If they had lost the connection too, they would find the player in the new room.
TEST_F(BattleWithServers, ADroppedPlayerWhoseRoomIsGoneCreatesItAgain) {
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
    constexpr float patience = 8;
    GameData::reconnectTimeout = patience;
    Realtime().regions[0].key = "each attempt fails at once";
    const double start = Now::time;
    ASSERT_TRUE(InBattle(GoesHome));
    constexpr double lastAttempt = 1.5;  // seconds; the time may run out in the pause before the last attempt
    EXPECT_NEAR(Now::time - start, patience + lastAttempt, 1.2);
    ExpectEnd("Reconnection failed", {"NTPConnectionError"});
}

TEST_F(WayBack, IsCancelledByBack) {
    NobodyAnswers();
    ASSERT_TRUE(InBattle([] {
        RawInput::Take({RawInput::Held(Key::Escape) ? RawEvent::Kind::KeyUp : RawEvent::Kind::KeyDown, int(Key::Escape)});
        return GoesHome();
    }));
    ExpectEnd("Reconnection cancelled", {"NTPConnectionError"});
}

TEST_F(WayBack, GoesOnWhenTheRoomGoesWhileTheListStillHasIt) {
    const auto closeRoom = [&] {
        other.Disconnect();
        EXPECT_TRUE(Until({}, [&] { return rooms.Listing().find(room) == std::string::npos; }));
    };
    constexpr int beforeAllOthers = 0;
    Dispatcher::Subscribe(EventId::NetRoomListReceived, &*box, closeRoom, beforeAllOthers);
    ASSERT_TRUE(InBattle([] { return BattleController::PlayerInBattle(); }));
    EXPECT_EQ(Realtime().CurrentRoom()->name, room);
}

TEST_F(WayBack, BeginsAgainWhenItDropsBeforeTheVehicleIsThere) {
    using enum RealtimeClient::State;
    for (const auto stage : {Joining, InRoom}) {
        ASSERT_TRUE(InBattle([&] { return Realtime().GetState() == stage; }, {&other}));
        ASSERT_FALSE(BattleController::PlayerInBattle());
        Realtime().Disconnect();
    }
    ASSERT_TRUE(InBattle([] { return BattleController::PlayerInBattle(); }, {&other}));
    EXPECT_EQ(Realtime().CurrentRoom()->name, room);
}

// Players who have lost the network are likely to open their phone's settings.
TEST_F(WayBack, EndsInTheTableWhenTheGameIsPaused) {
    Pass(1);  // until the first attempt to come back is near
    Frame::Paused(true);
    Frame::Paused(false);
    Pass(5);
    EXPECT_EQ(Realtime().GetState(), RealtimeClient::State::Disconnected);
    EXPECT_EQ(StatTable::State(), StatTable::TableState::BattleEnd);
    ExpectEnd("", {});
}

// The player had asked to leave, and that countdown runs out while the game is still trying to reconnect.
TEST_F(WayBack, LeavesNoMessageBehindWhenThePlayerGoesHome) {
    NobodyAnswers();
    ASSERT_TRUE(InBattle([] { return Realtime().GetState() == RealtimeClient::State::Connecting; }));
    BattleController::ExitToHangar(/*normalExit=*/true);
    ASSERT_TRUE(InBattle([] { return !BattleController::Instance; }));
    ExpectEnd("", {});
}

TEST_F(BattleWithServers, APauseEndsTheBattleUnlessTheConnectionMayStay) {
    TestClient other(rooms.region);
    ASSERT_NO_FATAL_FAILURE(BeginWith(other));
    for (const bool mayStay : {true, false}) {
        GameData::AllowBackgroundConnection = mayStay;
        Frame::Paused(true);
        EXPECT_EQ(BattleController::IsBattleFinished(), !mayStay);
        EXPECT_NE(Http::KeptReports::Battles(), "") << "the game may never come back";
        Frame::Paused(false);
        EXPECT_EQ(Http::KeptReports::Battles(), "");
    }
    ASSERT_TRUE(InBattle([&] { return other.CurrentRoom()->players.size() == 1 && StatTable::OnScreen(); }, {&other}));
    EXPECT_EQ(StatTable::State(), StatTable::TableState::BattleEnd);
}

TEST_F(BattleWithServers, TheBotsOfAPlayerWhoTurnsAwayAreAnotherMastersMeanwhile) {
    GameData::AllowBackgroundConnection = true;
    TestClient other(rooms.region);
    ASSERT_NO_FATAL_FAILURE(BeginWith(other));
    const auto newestBot = [] {
        const auto& [number, last] = *BattleController::allVehicles.rbegin();
        return BotDispatcher::IsBotId(number) ? last : Ref<VehicleController>();
    };
    constexpr size_t ownAndThreeBots = 4;
    ASSERT_TRUE(InBattle([&] { return BattleController::allVehicles.size() == ownAndThreeBots && newestBot()->IsAvailable(); }, {&other}));
    const Ref<VehicleController> knownBot = newestBot();
    const float mass = knownBot->rb->mass;

    // 1. The bot stands where the new master says, who also makes it invulnerable.
    BotDispatcher::Instance->CreateBotForCurrentProject();  // one more, of which the others can't know yet
    Frame::Paused(true);
    EXPECT_FALSE(knownBot->IsMine());
    ASSERT_TRUE(Until({&Realtime(), &other}, [&] { return other.IsMaster(); }));
    Frame::Paused(false);
    other.SetRoomProperties({{knownBot->published->PropertyKey(KeyForDamageRatio), 0.f}});
    const Vec3 place = knownBot->object.Position() + Vec3{5, 0, 0};
    ASSERT_TRUE(InBattle(
        [&] {
            TellPlace(other, knownBot->NetView->Id(), place);
            return Distance(knownBot->object.Position(), place) < 0.1f;
        },
        {&other}));
    EXPECT_TRUE(knownBot->rb->kinematic);
    EXPECT_EQ(knownBot->TakenDamageRatio(), 0);
    EXPECT_FALSE(BotDispatcher::IsPlayerBot(knownBot->data->playerId));
    EXPECT_NE(newestBot(), knownBot) << "the bot that was made last was still on its way to the others";

    // 2. When that master turns away too, this device drives the bot again.
    other.Paused(true);
    ASSERT_TRUE(InBattle([&] { return knownBot->IsMine() && Distance(knownBot->object.Position(), place) > 1; }, {&other}));
    EXPECT_EQ(knownBot->rb->mass, mass);
    EXPECT_EQ(knownBot->TakenDamageRatio(), 1);
    EXPECT_TRUE(BotDispatcher::IsPlayerBot(knownBot->data->playerId));
}

// Some editions enter the battle from the page that lists the rooms, and stay connected.
TEST_F(BattleWithServers, NoRoomIsChosenBeforeTheBattleHasLoaded) {
    Realtime().applicationId = "Drovane";
    Realtime().Connect(GameManager::NetRoomVersion());
    ASSERT_TRUE(InBattle([] { return Realtime().IsInLobby(); }));
    Scenes::loaded += {&*GameData::instance, [](const std::string&) { Dispatcher::Send(EventId::NetRoomListReceived); }};
    Load();
    ASSERT_TRUE(InBattle([] { return BattleController::PlayerInBattle(); }));
    EXPECT_EQ(Realtime().RoomProperty(RoomKey::map).As<int>(), int(GameManager::CurrentMap()));
}

TEST_F(BattleWithServers, APlayerWhoPausesWhileTheBattleLoadsEntersNoRoom) {
    Load();
    Frame::Paused(true);
    Frame::Paused(false);
    const auto loaded = BattleController::Instance->LoadAllVehicles();
    ASSERT_TRUE(InBattle([&] { return !loaded.Running(); }));
    Pass(1);
    EXPECT_EQ(Realtime().GetState(), RealtimeClient::State::Disconnected);
    EXPECT_EQ(StatTable::State(), StatTable::TableState::BattleEnd);
}

TEST_F(BattleWithServers, APlayerWhoIsSentHomeAtTheStartHearsWhatItHasCost) {
    answers["/battle/start"] = {R"({"status": 0, "error": 1000})"};  // as if the player had too little fuel
    answers["/player/save"] = {R"({"status": 1})"};
    Load();
    ASSERT_TRUE(InBattle([] { return Realtime().CurrentRoom(); }));
    // The game saves the profile, because the answer brings it as the server has it now.
    const auto isSave = [](const std::string& body) { return body.starts_with("data="); };
    EXPECT_TRUE(InBattle([&] { return std::ranges::any_of(Bodies(), isSave); }));
}

TEST_F(BattleWithServers, AConnectionLostForGoodIsReportedAsSuch) {
    GameData::isBotsEnabled = false;
    Load();
    ASSERT_TRUE(InBattle([] { return BattleController::PlayerInBattle(); }));
    Realtime().Disconnect();
    std::string report;
    ASSERT_TRUE(InBattle([&] {
        for (const auto& body : Bodies())
            if (body.find("disconnectCause") != body.npos) report = UrlDecoded(body).value();
        return !report.empty();
    }));
    EXPECT_NE(report.find("\"place\":100,"), report.npos) << "which stands for a lost connection: " << report;
}

TEST_F(BattleWithServers, APlayerWhoDropsBeforeTheirVehicleStandsGoesHome) {
    GameData::gameModes = {GameData::GameMode::Deathmatch};
    GameData::Mode(GameData::GameMode::Deathmatch);
    Dispatcher::Subscribe(EventId::NetJoinedRoom, &*GameData::instance, [] { Realtime().Disconnect(); }, Dispatcher::LATE_PRIORITY);
    Load();
    EXPECT_TRUE(InBattle(GoesHome));
    EXPECT_FALSE(GameManager::BattleOptionsReceived());
}

TEST_F(BattleWithServers, APlayerWhoDropsWhileTheirVehicleIsOnItsWayIsToldOnce) {
    Load();
    ASSERT_TRUE(InBattle([] { return GameManager::BattleOptionsReceived(); }));
    Realtime().Disconnect();
    ASSERT_TRUE(InBattle(GoesHome));
    MessageBox::Instance->OnButtonPushed(SceneObject::Create("btnOk")->Add<ClickableItem>());
    EXPECT_FALSE(MessageBox::IsShown());
}

TEST_F(Battle, ATeamGetsEachPointOnceAndNoMoreThanCanBe) {
    GameData::isBotsEnabled = false;
    GameData::gameModes = {GameData::GameMode::Team};
    GameData::Mode(GameData::GameMode::Team);
    Realtime().OfflineMode(true);
    Load();
    ASSERT_TRUE(InBattle([] { return BattleController::PlayerInBattle(); }));
    const auto teamsScoreAfter = [](const Guest& guest, int seen, int told) {
        ScoreCounter::Witness(guest.vehicle, seen);
        BattleController::Instance->OnPlayerPropertiesChanged(guest.vehicle->data->playerId, {{KeyForScore, told}});
        return ScoreCounter::FriendTeamScore;
    };

    const Guest before(1, {0, 50, 0}), after(2, {0, 60, 0});  // a player before and after a lost connection; numbers 101 and 102
    after.vehicle->statistics->profileId = before.vehicle->statistics->profileId;
    EXPECT_EQ(teamsScoreAfter(before, 40, 40), 40);
    BattleController::Instance->ForgetPlayerData(before.vehicle->data->playerId);
    EXPECT_EQ(teamsScoreAfter(after, 0, 40), 40);
    EXPECT_EQ(teamsScoreAfter(after, 10, 50), 50);
    EXPECT_EQ(teamsScoreAfter(after, 0, INT_MIN), 50);
    EXPECT_EQ(teamsScoreAfter(after, 0, 50), 50);
    EXPECT_EQ(teamsScoreAfter(after, 0, INT_MAX), 50);
    EXPECT_EQ(after.vehicle->statistics->score, 50);

    // Players who hide their damage can't withhold points from those who have destroyed them, as far as that was possible.
    const Guest victim(3, {0, 70, 0}), idle(4, {0, 80, 0});
    victim.vehicle->data->teamId = 1 - after.vehicle->data->teamId;
    Pass(45);  // until effects from before the player came are over; their strength would have to be believed
    int paid = 0;
    for (int life = 0; life < 20; ++life) {
        Peers::Credit::Begin(*victim.vehicle);
        paid += Peers::Credit::TakeKill(*victim.vehicle, *idle.vehicle);
    }
    EXPECT_GE(paid, 1);
    // How many exactly depends on the attacker's gun.
    EXPECT_LE(paid, 9) << "nobody can be destroyed 20 times at once";
    BattleController::Instance->OnPlayerPropertiesChanged(idle.vehicle->data->playerId, {{KeyForKills, 9}});
    EXPECT_EQ(idle.vehicle->statistics->kills, 0) << "they have brought no points";
}

// The countdown for leaving ends in the battle's last second.
TEST_F(Battle, LeavingInTheLastSecondIsPlayingToTheEnd) {
    GameData::isBotsEnabled = false;
    GameData::BattleDuration = 5;
    Realtime().OfflineMode(true);
    Load();
    ASSERT_TRUE(InBattle([] { return BattleController::TimeInBattleNet() > 0.5f; }));
    StatTable::instance->OnExitToHangarClick();
    EXPECT_TRUE(InBattle(GoesHome));
    EXPECT_EQ(BattleStatisticsManager::BattleStats()[BattleCounter::ProperEndBattle], 1);
}

// Whoever leaves in the first fifth of it belongs to the battle before.
TEST_F(Battle, DoesNotBeginAnewWithTheRoomServer) {
    GameData::isBotsEnabled = false;
    GameData::BattleDuration = 10;
    Realtime().OfflineMode(true);
    Load();
    EXPECT_TRUE(BattleController::IsLastBattleEnding());
    ASSERT_TRUE(InBattle([] { return BattleController::TimeInBattleNet() > 2.5f; }));
    EXPECT_FALSE(BattleController::IsLastBattleEnding());
    Realtime().clock = [] { return 0.01 * Now::realTime; };  // that of a server which has just started
    BattleFrame();
    EXPECT_FALSE(BattleController::IsLastBattleEnding());
}

TEST_F(Battle, APlayerWhoAsksToLeaveCanStillStay) {
    using State = StatTable::TableState;
    GameData::isBotsEnabled = false;
    GameData::respawnTime = 6;
    Realtime().OfflineMode(true);
    Load();
    ASSERT_TRUE(InBattle([] { return BattleController::PlayerInBattle(); }));
    const auto me = BattleController::MyVehicle();
    const auto wait = [](double seconds) { InBattle([end = Now::time + seconds] { return Now::time >= end; }); };

    Destroy(player, gone);
    wait(3);
    StatTable::instance->OnExitToHangarClick();
    wait(5);  // by now the player would be back, if they hadn't asked to leave
    EXPECT_FALSE(me->IsAvailable());
    ASSERT_TRUE(StatTable::OnScreen() && StatTable::State() == State::ExitWaiting);

    StatTable::instance->QuitCancel();
    EXPECT_EQ(StatTable::State(), State::AfterDeath);
    ASSERT_TRUE(InBattle([&] { return me->IsAvailable(); }));
    EXPECT_TRUE(BattleController::PlayerInBattle());

    StatTable::instance->OnExitToHangarClick();
    me->MakeRespawn(/*restoreLife=*/false);  // as the gold rush's pot does
    EXPECT_EQ(StatTable::State(), State::ExitWaiting);
    StatTable::instance->QuitCancel();
    EXPECT_FALSE(StatTable::OnScreen());
}
