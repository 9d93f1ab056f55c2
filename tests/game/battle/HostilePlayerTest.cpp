#include <gtest/gtest.h>

#include "engine/device/Device.h"
#include "engine/device/Log.h"
#include "game/battle/bonuses/GoldRush.h"
#include "game/battle/connection/BattleConnectManager.h"
#include "game/battle/connection/GameDataBots.h"
#include "game/battle/connection/RoomProperties.h"
#include "game/battle/course/BattleEvents.h"
#include "game/battle/course/GameDataBattle.h"
#include "game/battle/course/ScoreCounter.h"
#include "game/battle/course/SpawnPoints.h"
#include "game/foundation/events/EventInfo_U.h"
#include "game/hud/markers/TankIndicators.h"
#include "game/link/profile/GameDataModes.h"
#include "game/vehicles/base/PublishedValues.h"
#include "game/vehicles/base/VehicleController.h"
#include "game/vehicles/consumables/ActiveEffects.h"
#include "game/vehicles/consumables/ConsumableInfo.h"
#include "game/vehicles/consumables/EventInfo_IE.h"
#include "tests/game/battle/BattleWithServers.h"

// Another player sends what no honest game would send. The battle goes on as if nothing had come.
namespace {
constexpr int victim = 1, hostile = 2;

struct HostilePlayer : BattleWithServers {
    void SetUp() override {
        Device::DebugBuild(false);  // developers may play one profile twice
        GameData::isBotsEnabled = false;
        GameData::maxInactivityTime = GameData::BattleDuration = 1e6;
        GameData::BattleRoomLifetime = 1e6;
        GameData::gameModes = {GameData::GameMode::Team};
        GameData::Mode(GameData::GameMode::Team);
        ASSERT_NO_FATAL_FAILURE(BeginWith(peer));
        me = BattleController::MyVehicle();
        theirs = *me->data;
        theirs.playerId = hostile;
        theirs.teamId = 1 - me->data->teamId;
    }
    void TearDown() override {
        EXPECT_TRUE(Realtime().CurrentRoom() && Disconnect::BattleConnectManager::Instance->InBattle());
        EXPECT_EQ(me->Armor(), fullArmor);
        EXPECT_EQ(me->MaxSpeedPure(), plainSpeed);
        BattleWithServers::TearDown();
    }

    template <class Condition>
    void Await(const Condition& isSo) {
        ASSERT_TRUE(InBattle(isSo, {&peer}));
    }
    void Deliver() {  // waits for all that `peer` has sent; the room keeps the order
        peer.SetPlayerProperties({{"mark", ++marks}});
        Await([&] {
            const NetValue::Table& told = Realtime().CurrentRoom()->players.at(hostile).properties;
            return told.contains("mark") && told.at("mark").As<int>() == marks;
        });
    }
    void Send(EventId id, EventInfo&& info) { SendEvent(peer, id, std::move(info)); }
    void Spawn(Vec3 place, int model = 1) {
        BringVehicle(peer, theirs, place, HeardBy::WhoIsThere, model);
        Deliver();
    }
    Ref<VehicleController> ComeIntoPlay() {
        Spawn(me->object.Position() + Vec3::Up * 30);
        const auto vehicle = BattleController::Vehicle(hostile);
        Await([&] {
            TellPlace(peer, vehicle->NetView->Id(), vehicle->object.Position());
            return vehicle->IsAvailable();
        });
        return vehicle;
    }

    // Another client joins the battle with this profile. The player leaves when the client is destroyed.
    std::unique_ptr<TestClient> Visit(int profile, int points = 0) {
        auto guest = std::make_unique<TestClient>(rooms.region);
        guest->applicationId = "Drovane";
        guest->Connect(GameManager::NetRoomVersion());
        const auto isSoon = [&](auto isSo) { EXPECT_TRUE(InBattle(isSo, {&peer, &*guest})) << guest->All(); };
        isSoon([&] { return guest->IsInLobby(); });
        guest->JoinRoom(Realtime().CurrentRoom()->name);
        isSoon([&] { return guest->CurrentRoom(); });
        TankData data = theirs;
        const int number = data.playerId = guest->LocalPlayerNumber();
        data.profileId = profile;
        guest->SetPlayerProperties({{KeyForScore, points}});
        BringVehicle(*guest, data);
        isSoon([&] { return bool(BattleController::Vehicle(number)); });
        return guest;
    }

    TestClient peer{rooms.region};
    Ref<VehicleController> me;
    TankData theirs;
    int marks = 0;
};
}

TEST_F(HostilePlayer, HasOneVehicleAndNoStrongerThanTheCatalogues) {
    Spawn({NAN, 0, 0});
    EXPECT_FALSE(BattleController::Vehicle(hostile)) << "at no place";
    const int team = std::exchange(theirs.teamId, INT_MIN);
    Spawn({0, 50, 0});
    EXPECT_FALSE(BattleController::Vehicle(hostile)) << "of a third team";
    theirs.teamId = team;
    Spawn({0, 50, 0}, 2);
    EXPECT_FALSE(BattleController::Vehicle(hostile)) << "with the armour of another model";

    // The hostile player claims the victim's profile, and higher values than any vehicle has.
    theirs.maxArmor = theirs.armor = theirs.attack = 2'000'000'000;
    theirs.rof = theirs.speed = 1e9f;
    const auto shown = ComeIntoPlay();
    peer.SetPlayerProperties(
        {{KeyForMaxArmor, INT_MAX}, {KeyForAttack, INT_MAX}, {KeyForHealth, INT_MAX}, {KeyForRoF, INFINITY}, {KeyForSpeed, 1e9f}});
    Deliver();
    EXPECT_EQ(shown->MaxArmor(), fullArmor);
    EXPECT_EQ(shown->Armor(), fullArmor);
    // These are the catalogue's values with the strongest bonuses.
    EXPECT_EQ(shown->Attack(), plainDamage * 5 / 2);
    EXPECT_EQ(shown->ROF(), plainRateOfFire * 2);
    EXPECT_EQ(shown->MaxSpeedPure(), plainSpeed * 7 / 5);

    const size_t before = NetworkView::All().size();
    for (int i = 0; i < 50; ++i) Spawn({0, 50, 0});
    EXPECT_EQ(NetworkView::All().size(), before);
}

TEST_F(HostilePlayer, IsNotHeardFiftyTimesWithWhatIsHonestOnce) {
    using Effect = VehicleEffect;
    constexpr int slowing = 31, healing = 32, mine = 33;
    const auto speed = [](int consumable, float factor, float seconds = 1000) {
        return Effect(/*id=*/0, Effect::ParameterType::Speed, Effect::ModifierType::Product, factor, seconds, /*startTime=*/0,
                      BonusType::Consumable, IEIcon::None, consumable);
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

    // 1. Effects that belong to no consumable, that are stronger or last longer than the catalogue's, or that are meant for friends.
    for (const Effect& effect : {speed(99, 0.5f), speed(slowing, 0), speed(slowing, 0.5f, 9999), speed(healing, 0.5f)}) ask(effect);
    Deliver();
    EXPECT_EQ(me->MaxSpeedPure(), plainSpeed);

    // 2. Floods.
    const Vec3 spawnPoint = SpawnPoints::instance->Points[0][0]->Position();
    const std::pair<EventId, std::function<void()>> floods[] = {
        {EventId::TankEffectRequest, [&] { ask(speed(slowing, 0.5f)); }},
        {EventId::BattleChatCommand, [&] { Send(EventId::BattleChatCommand, ChatCall{hostile, /*id=*/4}); }},
        {EventId::TankKilled, [&] { Send(EventId::TankKilled, Kill{hostile, victim}); }},
        {EventId::TankRespawned, [&] { peer.Call(vehicle->NetView->Id(), "Respawn", {spawnPoint, Quat{}, true}); }},
    };
    for (const auto& [arrives, sendOne] : floods) {
        SCOPED_TRACE(ToString(arrives));
        int count = 0;
        const auto ear = SceneObject::Create("Ear")->Add<NetworkView>();  // any component would do: the handler ends with it
        Dispatcher::Subscribe(arrives, &*ear, [&count] { ++count; });
        for (int i = 0; i < 50; ++i) sendOne();
        Deliver();
        EXPECT_GE(count, 1);
        EXPECT_LE(count, 10);
        ear->object.Destroy();
    }
    me->effects->CancelAllEffects();
    const size_t before = NetworkView::All().size();
    for (int i = 0; i < 50; ++i)
        peer.RaiseEvent(uint8_t(BattleController::BattleEvent::BattleItemSpawn), NetValue::Table{{"prefabName", "Landmine"},
                                                                                                 {"position", me->object.Position()},
                                                                                                 {"rotation", Quat{}},
                                                                                                 {"photonId", peer.AllocateViewId()},
                                                                                                 {"data", NetValue::Array{hostile, mine}}});
    Deliver();
    EXPECT_LE(NetworkView::All().size(), before + 3) << "only the first few mines are believed";

    // 3. Calls to vehicles that don't exist and events that lack values neither do harm nor fill the log.
    const Log::Record log;
    for (int i = 0; i < 500; ++i) peer.Call(ViewIds::OfPlayer(hostile, 900), "Shoot", {});
    for (const NetValue::Array& hit :
         {NetValue::Array{victim, 9999, hostile, 0}, {victim, 9999, hostile, 0, 1}, {victim, 9999, hostile, 0, 1, Vec3{NAN, 0, 0}}})
        for (const EventId id : {EventId::TankTakesDamage, EventId::ShellHit}) Send(id, EventInfo_U(hit));
    Send(EventId::TankDamageApplied, EventInfo_U({hostile}));
    Deliver();
    EXPECT_LE(log.Lines().size(), 110) << "others may cause 100 lines a minute, and a few are the game's own";
}

TEST_F(HostilePlayer, HasANameplateForAsLongAsTheyFight) {
    ComeIntoPlay();
    Send(EventId::TankOutOfTime, AboutPlayer{hostile});
    Deliver();
    EXPECT_TRUE(TankIndicators::GetIndicator(hostile));
}

TEST_F(HostilePlayer, WritesNothingIntoTheRoomThatCounts) {
    using Disconnect::BattleConnectManager;
    const auto vehicle = ComeIntoPlay();

    // 1. The victim's armour as if they were a bot, also written by the master, and a bot's armour, which only the master may write.
    const auto ofBot = [](const char* key, int number) { return std::string(RoomKey::ofBot) + key + std::to_string(number); };
    peer.SetRoomProperties({{ofBot(KeyForHealth, victim), 1}, {ofBot(KeyForSpeed, victim), 0.f}});
    Realtime().SetRoomProperties({{ofBot(KeyForHealth, victim), 1}});
    constexpr int bot = 901;
    BattleController::allVehicles[bot] = me;  // TearDown checks this armour
    peer.SetRoomProperties({{ofBot(KeyForHealth, bot), 1}});
    Deliver();
    BattleController::allVehicles.erase(bot);
    EXPECT_TRUE(log.Has(Log::Level::Error, "Incorrect bot playedId"));

    // 2. The master's answer to a player who wants to leave, which the victim doesn't, and the claim that the victim was the last master.
    Send(EventId::MasterDisconnectAnswer, EventInfo_SimpleEvent());
    peer.SetRoomProperties({{RoomKey::lastMaster, victim}});
    Deliver();
    EXPECT_NE(BattleConnectManager::Instance->LastMasterId, victim);

    // 3. A room that is full of kept places, and has no teams.
    std::vector<Disconnect::PlayerDisconnectInfo> kept(20, {.InnerId = 66, .ReconnectTill = 1e9f, .TeamId = 0});
    for (size_t i = 0; i < kept.size(); i += 2) kept[i].TeamId = 1;
    peer.SetRoomProperties({{RoomKey::busyList, kept}, {RoomKey::reservedPlaces, 20}, {RoomKey::teams, {}}});
    Deliver();
    EXPECT_EQ(BattleConnectManager::Instance->GetDisconnectInfoForPlayer(66), nullptr);
    theirs.profileId = 67;
    EXPECT_GE(Matchmaking::MatchMaker::GetTeamForNewPlayer(theirs), 0);
    Await([] { return Realtime().RoomProperty(RoomKey::busyList).IsNone() && !Realtime().RoomProperty(RoomKey::teams).IsNone(); });
    EXPECT_EQ(Realtime().RoomProperty(RoomKey::reservedPlaces).As<int>(), 0) << "for those who look for a room";

    // 4. So many forgeries that the server would drop the master for a flood of corrections, if each one were corrected.
    struct : RealtimeListener {
        void RoomPropertiesChanged(const NetValue::Table&, int sender) override { mine += sender == victim; }
        int mine = 0;
    } corrections;
    Realtime().AddListener(&corrections);
    const double since = Now::time;
    for (int i = 0; i < 50; ++i) {
        peer.SetRoomProperties({{RoomKey::stake, 90}});
        Deliver();
    }
    EXPECT_LE(corrections.mine, Now::time - since + 1) << "one a second";
    Await([] { return Realtime().RoomProperty(RoomKey::stake).As<int>() == 0; });
    Realtime().RemoveListener(&corrections);

    // 5. Stakes that are higher than the pot, or negative.
    GoldRush::ActivateForBattle();
    for (const int stake : {7, 1'000'000, INT_MIN}) Send(EventId::GoldRushPlayerStakes, EventInfo_I(stake));
    Deliver();
    EXPECT_EQ(GoldRush::TotalStake(), GoldRush::MAX_AWARD);
    Realtime().SetRoomProperties({{RoomKey::stake, 0}});
    GoldRush::Disactivate();

    // 6. A victory by merely claiming points, or by the points of the profile that the hostile player claims.
    peer.SetPlayerProperties({{KeyForScore, 9'000'000}});
    Deliver();
    EXPECT_EQ(ScoreCounter::EnemyTeamScore, 0);
    me->published->Publish(KeyForScore, 500);
    peer.SetPlayerProperties({{KeyForScore, 500}});
    Deliver();
    EXPECT_EQ(ScoreCounter::EnemyTeamScore, 0);
    Pass(2);  // the master publishes such points once a second
    EXPECT_TRUE(Realtime().RoomProperty(RoomKey::pointsOfGone).IsNone()) << "newcomers would count them for the team";
}

TEST_F(HostilePlayer, KeepsNoPlacesForFriendsWhoOnlyComeAndGo) {
    for (int i = 0; i < 12; ++i) Visit(500 + i);
    Await([] { return Realtime().RoomProperty(RoomKey::reservedPlaces).As<int>() == 0; });
}

TEST_F(HostilePlayer, WinsNoBattleByComingAgainAndTakesNobodysPoints) {
    // 1. The same player claims more points at each visit.
    for (int i = 1; i <= 3; ++i) Visit(500, 1000 * i);
    EXPECT_EQ(ScoreCounter::EnemyTeamScore, 0);

    // 2. Another player has earned points that everybody has seen. While they are disconnected, somebody joins with their profile.
    // Then they return.
    const auto honest = Visit(600);
    ScoreCounter::Witness(BattleController::Vehicle(honest->LocalPlayerNumber()), 80);
    honest->SetPlayerProperties({{KeyForScore, 80}});
    Await([] { return ScoreCounter::EnemyTeamScore == 80; });
    honest->Disconnect();
    const auto thief = Visit(600);
    const auto back = Visit(600, 80);
    Await([&] { return BattleController::GameStat().at(back->LocalPlayerNumber())->score == 80; });
    EXPECT_EQ(ScoreCounter::EnemyTeamScore, 80) << "and not twice";
}
