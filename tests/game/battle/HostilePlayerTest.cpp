#include <gtest/gtest.h>

#include "engine/device/Device.h"
#include "engine/device/Log.h"
#include "game/battle/bonuses/GoldRush.h"
#include "game/battle/connection/BattleConnectManager.h"
#include "game/battle/course/BattleEvents.h"
#include "game/battle/course/ScoreCounter.h"
#include "game/battle/course/SpawnPoints.h"
#include "game/foundation/events/EventInfo_IE.h"
#include "game/foundation/events/EventInfo_U.h"
#include "game/shop/consumables/ConsumableInfo.h"
#include "game/vehicles/base/VehicleController.h"
#include "tests/game/battle/BattleWithServers.h"

// Another player sends what no honest game would. The battle goes on as if he hadn't.
namespace {
constexpr int victim = 1, hostile = 2;

struct HostilePlayer : BattleWithServers {
    void SetUp() override {
        Device::DebugBuild(false);  // developers may play one profile twice
        GameData::isBotsEnabled = false;
        GameData::maxInactivityTime = GameData::battleDuration = 1e6;
        GameData::BattleRoomLifetime(1e6);
        GameData::gameModes = {GameData::GameMode::Team};
        GameData::Mode(GameData::GameMode::Team);
        ASSERT_NO_FATAL_FAILURE(BeginWith(peer));
        me = BattleController::MyVehicle();
        his = *me->data;
        his.playerId = hostile;
        his.teamId = 1 - me->data->teamId;
    }
    void TearDown() override {
        EXPECT_TRUE(Realtime().CurrentRoom() && Disconnect::BattleConnectManager::Instance->InBattle());
        EXPECT_EQ(me->Armor(), 480);
        EXPECT_EQ(me->MaxSpeedPure(), 110);
        BattleWithServers::TearDown();
    }

    template <class Condition>
    void Await(const Condition& isSo) {
        ASSERT_TRUE(InBattle(isSo, {&peer}));
    }
    void Deliver() {  // the room keeps the order of what he sends
        peer.SetPlayerProperties({{"mark", ++marks}});
        Await([&] {
            const NetValue::Table& told = Realtime().CurrentRoom()->players.at(hostile).properties;
            return told.contains("mark") && told.at("mark").As<int>() == marks;
        });
    }
    void Send(EventId id, EventInfo&& info) {
        peer.RaiseEvent(Dispatcher::DISPATCHER_EVENT_CODE, Dispatcher::NetEventAdapter{id, {std::shared_ptr<void>(), &info}});
    }
    void Spawn(Vec3 place, int model = 1) {
        peer.Call(BattleController::Instance->NetView()->Id(), "VehicleSpawn",
                  {GameManager::vehicleTemplateName, place, Quat{}, peer.AllocateViewId(), his, 0, model});
        Deliver();
    }
    Ref<VehicleController> ComeIntoPlay() {
        Spawn(me->object.Position() + Vec3::Up * 30);
        const auto vehicle = BattleController::Vehicle(hostile);
        Await([&] {
            peer.SendState(vehicle->NetView->Id(), {NetValue(NetValue::Array{vehicle->object.Position(), Quat{}, Vec3{}, true, 0.f})});
            return vehicle->IsAvailable();
        });
        return vehicle;
    }

    // Comes into the battle as the player of this profile, and goes with the client.
    std::unique_ptr<TestClient> Visit(int profile, int points = 0) {
        auto guest = std::make_unique<TestClient>(rooms.region);
        guest->applicationId = "Drovane";
        guest->Connect(GameManager::NetRoomVersion());
        const auto isSoon = [&](auto isSo) { EXPECT_TRUE(InBattle(isSo, {&peer, &*guest})) << guest->All(); };
        isSoon([&] { return guest->IsInLobby(); });
        guest->JoinRoom(Realtime().CurrentRoom()->name);
        isSoon([&] { return guest->CurrentRoom(); });
        TankData data = his;
        const int number = data.playerId = guest->LocalPlayerNumber();
        data.profileId = profile;
        guest->SetPlayerProperties({{"sc", points}});
        guest->Call(BattleController::Instance->NetView()->Id(), "VehicleSpawn",
                    {GameManager::vehicleTemplateName, Vec3{0, 50, 0}, Quat{}, guest->AllocateViewId(), data, 0, 1});
        isSoon([&] { return bool(BattleController::Vehicle(number)); });
        return guest;
    }

    TestClient peer{rooms.region};
    Ref<VehicleController> me;
    TankData his;
    int marks = 0;
};
}

TEST_F(HostilePlayer, HasOneVehicleAndNoStrongerThanTheCatalogues) {
    Spawn({NAN, 0, 0});
    EXPECT_FALSE(BattleController::Vehicle(hostile)) << "at no place";
    const int team = std::exchange(his.teamId, INT_MIN);
    Spawn({0, 50, 0});
    EXPECT_FALSE(BattleController::Vehicle(hostile)) << "of a third team";
    his.teamId = team;
    Spawn({0, 50, 0}, 2);
    EXPECT_FALSE(BattleController::Vehicle(hostile)) << "with the armour of another model";

    // In the victim's profile, with more of everything.
    his.maxArmor = his.armor = his.attack = 2'000'000'000;
    his.rof = his.speed = 1e9f;
    const auto shown = ComeIntoPlay();
    peer.SetPlayerProperties({{"mar", INT_MAX}, {"at", INT_MAX}, {"hl", INT_MAX}, {"rf", INFINITY}, {"sp", 1e9f}});
    Deliver();
    EXPECT_EQ(shown->MaxArmor(), 480);
    EXPECT_EQ(shown->Armor(), 480);
    EXPECT_EQ(shown->Attack(), 200) << "with the strongest bonus";
    EXPECT_EQ(shown->ROF(), 52);
    EXPECT_EQ(shown->MaxSpeedPure(), 154);

    const size_t before = NetworkView::All().size();
    for (int i = 0; i < 50; ++i) Spawn({0, 50, 0});
    EXPECT_EQ(NetworkView::All().size(), before);
}

TEST_F(HostilePlayer, SaysWhatIsHonestOnceNoFiftyTimes) {
    using Effect = VehicleEffect;
    constexpr int slowing = 31, healing = 32, mine = 33;
    const auto speed = [](int consumable, float factor, float seconds = 1000) {
        return Effect(0, Effect::ParameterType::Speed, Effect::ModifierType::Product, factor, seconds, 0, BonusType::Consumable,
                      IEIcon::None, consumable);
    };
    for (auto [id, target] : {std::pair(slowing, ConsumableTargetType::Enemy), {healing, ConsumableTargetType::Friend}}) {
        const auto info = GameData::consumableInfos[id] = Shared<ConsumableInfo>::Make();
        info->id = id;
        info->targetType = target;
        info->effects = {speed(id, 0.5f)};
    }
    const auto landmine = GameData::consumableInfos[mine] = Shared<ConsumableInfo>::Make();
    landmine->id = mine;
    landmine->templateName = "Landmine";
    landmine->reloadTime = 1000;
    const auto vehicle = ComeIntoPlay();
    const auto ask = [&](const Effect& effect) { Send(EventId::TankEffectRequest, EventInfo_IE(victim, effect)); };

    // 1. An effect of no consumable, one that is stronger than the catalogue's or lasts longer, and one for friends.
    for (const Effect& effect : {speed(99, 0.5f), speed(slowing, 0), speed(slowing, 0.5f, 9999), speed(healing, 0.5f)}) ask(effect);
    Deliver();
    EXPECT_EQ(me->MaxSpeedPure(), 110);

    // 2. Floods.
    const Vec3 spawnPoint = SpawnPoints::instance->Points[0][0]->Position();
    const std::pair<EventId, std::function<void()>> floods[] = {
        {EventId::TankEffectRequest, [&] { ask(speed(slowing, 0.5f)); }},
        {EventId::BattleChatCommand, [&] { Send(EventId::BattleChatCommand, ChatCall{hostile, 4}); }},
        {EventId::TankKilled, [&] { Send(EventId::TankKilled, Kill{hostile, victim}); }},
        {EventId::TankRespawned, [&] { peer.Call(vehicle->NetView->Id(), "Respawn", {spawnPoint, Quat{}, true}); }},
    };
    for (const auto& [arrives, sendOne] : floods) {
        SCOPED_TRACE(ToString(arrives));
        int count = 0;
        const auto ear = SceneObject::Create("Ear")->Add<NetworkView>();
        Dispatcher::Subscribe(arrives, {&*ear, [&count] { ++count; }});
        for (int i = 0; i < 50; ++i) sendOne();
        Deliver();
        EXPECT_GE(count, 1);
        EXPECT_LE(count, 10);
        ear->object.Destroy();
    }
    me->CancelAllEffects();
    const size_t before = NetworkView::All().size();
    for (int i = 0; i < 50; ++i)
        peer.RaiseEvent(static_cast<uint8_t>(BattleController::BattleEvent::BattleItemSpawn),
                        NetValue::Table{{"prefabName", "Landmine"},
                                        {"position", me->object.Position()},
                                        {"rotation", Quat{}},
                                        {"photonId", peer.AllocateViewId()},
                                        {"data", NetValue::Array{hostile, mine}}});
    Deliver();
    EXPECT_LE(NetworkView::All().size(), before + 3);

    // 3. The log, and what is half told.
    const Log::Record log;
    for (int i = 0; i < 500; ++i) peer.Call(ViewIds::OfPlayer(hostile, 900), "Shoot", {});
    for (const NetValue::Array& hit :
         {NetValue::Array{victim, 9999, hostile, 0}, {victim, 9999, hostile, 0, 1}, {victim, 9999, hostile, 0, 1, Vec3{NAN, 0, 0}}})
        for (const EventId id : {EventId::TankTakesDamage, EventId::ShellHit}) Send(id, EventInfo_U(hit));
    Send(EventId::TankDamageApplied, EventInfo_U({hostile}));
    Deliver();
    EXPECT_LE(log.Lines().size(), 110);
}

TEST_F(HostilePlayer, WritesNothingIntoTheRoomThatCounts) {
    using Disconnect::BattleConnectManager;
    const auto vehicle = ComeIntoPlay();

    // 1. A player's armour under a bot's key, also from a master, and a bot's armour without being one.
    peer.SetRoomProperties({{"bthl1", 1}, {"btsp1", 0.f}});
    Realtime().SetRoomProperties({{"bthl1", 1}});
    BattleController::allVehicles[901] = me;  // a vehicle that shows what becomes of that bot
    peer.SetRoomProperties({{"bthl901", 1}});
    Deliver();
    BattleController::allVehicles.erase(901);
    EXPECT_TRUE(log.Has(Log::Level::Error, "Incorrect bot playedId"));

    // 2. The master's answer to a leaving that nobody announced, and the victim as a master who leaves on purpose.
    Send(EventId::MasterDisconnectAnswer, EventInfo_SimpleEvent());
    peer.SetRoomProperties({{"lm", victim}});
    Deliver();
    EXPECT_NE(BattleConnectManager::Instance->LastMasterId, victim);

    // 3. A room that is full of kept places, and has no teams.
    std::vector<Disconnect::PlayerDisconnectInfo> kept(20, {66, 1e9f, 0});
    for (size_t i = 0; i < kept.size(); i += 2) kept[i].TeamId = 1;
    peer.SetRoomProperties({{"bs", kept}, {"rp", 20}, {"cntr", {}}});
    Deliver();
    EXPECT_EQ(BattleConnectManager::Instance->GetDisconnectInfoForPlayer(66), nullptr);
    his.profileId = 67;
    EXPECT_GE(Matchmaking::MatchMaker::GetTeamForNewPlayer(his), 0);
    Await([] { return Realtime().RoomProperty("bs").IsNone() && !Realtime().RoomProperty("cntr").IsNone(); });
    EXPECT_EQ(Realtime().RoomProperty("rp").As<int>(), 0) << "for those who look for a room";

    // 4. So many forgeries that the master's corrections would have him dropped.
    struct : RealtimeListener {
        void RoomPropertiesChanged(const NetValue::Table&, int sender) override { mine += sender == victim; }
        int mine = 0;
    } corrections;
    Realtime().AddListener(&corrections);
    const double since = Now::time;
    for (int i = 0; i < 50; ++i) {
        peer.SetRoomProperties({{"stake", 90}});
        Deliver();
    }
    EXPECT_LE(corrections.mine, Now::time - since + 1) << "one a second";
    Await([] { return Realtime().RoomProperty("stake").As<int>() == 0; });
    Realtime().RemoveListener(&corrections);

    // 5. More gold than a pot holds, and less than none.
    GoldRush::ActivateForBattle();
    for (const int stake : {7, 1'000'000, INT_MIN}) Send(EventId::GoldRushPlayerStakes, EventInfo_I(stake));
    Deliver();
    EXPECT_EQ(GoldRush::TotalStake(), GoldRush::MAX_AWARD);
    Realtime().SetRoomProperties({{"stake", 0}});
    GoldRush::Disactivate();

    // 6. A battle that he has won by his word, or by the points of the profile that he has named as his.
    peer.SetPlayerProperties({{"sc", 9'000'000}});
    Deliver();
    EXPECT_EQ(ScoreCounter::EnemyTeamScore, 0);
    me->Publish("sc", 500);
    peer.SetPlayerProperties({{"sc", 500}});
    Deliver();
    EXPECT_EQ(ScoreCounter::EnemyTeamScore, 0);
}

TEST_F(HostilePlayer, KeepsNoPlacesForFriendsWhoOnlyComeAndGo) {
    for (int i = 0; i < 12; ++i) Visit(500 + i);
    Await([] { return Realtime().RoomProperty("rp").As<int>() == 0; });
}

TEST_F(HostilePlayer, WinsNoBattleByComingAgainAndTakesNobodysPoints) {
    // 1. He tells more points each time.
    for (int i = 1; i <= 3; ++i) Visit(500, 1000 * i);
    EXPECT_EQ(ScoreCounter::EnemyTeamScore, 0);

    // 2. Another has earned his before everybody's eyes. While his line is cut somebody comes by his name.
    const auto honest = Visit(600);
    ScoreCounter::Witness(BattleController::Vehicle(honest->LocalPlayerNumber()), 80);
    honest->SetPlayerProperties({{"sc", 80}});
    Await([] { return ScoreCounter::EnemyTeamScore == 80; });
    honest->Disconnect();
    const auto thief = Visit(600);
    const auto back = Visit(600, 80);
    Await([&] { return BattleController::GameStat().at(back->LocalPlayerNumber())->score == 80; });
    EXPECT_EQ(ScoreCounter::EnemyTeamScore, 80) << "and not twice";
}
