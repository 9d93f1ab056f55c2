#include <gtest/gtest.h>

#include <algorithm>
#include <memory>

#include "engine/device/Log.h"
#include "engine/net/ViewId.h"
#include "game/battle/connection/GameDataBots.h"
#include "game/battle/connection/MatchMaker.h"
#include "game/battle/connection/RoomProperties.h"
#include "game/battle/course/BattleEvents.h"
#include "game/battle/course/GameDataBattle.h"
#include "game/battle/course/SpawnPoints.h"
#include "game/bots/brain/BotAI.h"
#include "game/bots/brain/BotSettings.h"
#include "game/bots/brain/FighterBehaviour.h"
#include "game/bots/population/BotDispatcher.h"
#include "game/foundation/events/EventInfo_U.h"
#include "game/hud/panels/BattleSettings.h"
#include "game/link/requests/JsonPrefs.h"
#include "game/peers/Peer.h"
#include "harness/BattleScene.h"

namespace {
// An offline battle that the master has filled with three bots.
struct Bots : testing::Test, BattleScene {
    Bots() {
        GameData::maxInactivityTime = INFINITY;
        GameData::maxPlayers = 10;
        Realtime().OfflineMode(true);
        Load();
        EXPECT_TRUE(Within(20, [] { return BattleController::PlayerInBattle() && Count() == 3 && Newest()->IsAvailable(); }));
    }
    ~Bots() override {
        Realtime().OfflineMode(false);
        Frame::DestroyEverything();
    }

    static int Count() { return int(BattleController::allVehicles.size()) - 1; }
    static Ref<VehicleController> Newest() { return BattleController::allVehicles.rbegin()->second; }

    // Turns the second newest bot into a fighter that attacks bots as readily as players.
    static auto Fighter() {
        const auto fighter = BotAI::Of(std::prev(BattleController::allVehicles.end(), 2)->second);
        GameData::targetHumanChance = 0;
        fighter->FighterBehaviour = std::make_unique<FighterBehaviour>(*fighter);
        fighter->SetBotBehaviour(fighter->FighterBehaviour.get());
        return fighter;
    }
};
}

// The upper bound itself is never drawn, unless both are the same.
TEST(DelayRange, DrawsTenthsBetweenWholeBounds) {
    struct Case {
        DelayRange range;
        float least, most;
    };
    for (const auto& [range, least, most] : {Case{{0, 0}, 0, 0}, {{7, 7}, 7, 7}, {{2.9f, 3.1f}, 2, 2.9f}, {{5, 2}, 5, 5}}) {
        std::set<float> drawn;
        for (int i = 0; i < 500; ++i) drawn.insert(range.RandWithinRange());
        EXPECT_FLOAT_EQ(*drawn.begin(), least);
        EXPECT_FLOAT_EQ(*drawn.rbegin(), most);
    }
}

TEST(BotNames, ComeInTurnAndNeverTwiceInABattle) {
    constexpr bool uniqueForBattle = true;
    const Log::Record log;
    BotNames names(
        JsonPrefs(R"({"bots": {"names": [{"name": "A", "countryCode": "DE"}, {"name": "B", "countryCode": "fr"}, {"name": "C"}]}})"));
    EXPECT_EQ(names.GetName(!uniqueForBattle)->Country, "de");
    EXPECT_EQ(names.GetName(!uniqueForBattle)->Name, "B");
    EXPECT_EQ(names.GetName(!uniqueForBattle)->Name, "A") << "the damaged entry is left out";
    EXPECT_TRUE(log.Has(Log::Level::Error, "Error while parsing separate bot name"));

    BattleController::vehicleData[1] = Shared<TankData>::Make(TankData{.playerName = "B"});
    EXPECT_EQ(names.GetName(uniqueForBattle)->Name, "A");
    BattleController::vehicleData[2] = Shared<TankData>::Make(TankData{.playerName = "A"});
    EXPECT_FALSE(names.GetName(uniqueForBattle));
}

TEST_F(Bots, AnInterruptedStateGoesOnButABonusIsLookedForAgain) {
    constexpr bool keepPresent = true, goOnWithTheKept = false;
    const auto brain = BotAI::Of(Newest());
    brain->SetState(&brain->RevengeState, keepPresent);
    brain->SetState(&brain->StuckState, keepPresent);
    brain->SetState(&brain->NormalState, goOnWithTheKept);
    EXPECT_TRUE(brain->IsIn(brain->RevengeState));

    brain->CurrentState = &brain->TakingBonusState;
    brain->SetState(&brain->StuckState, keepPresent);
    brain->SetState(&brain->NormalState, goOnWithTheKept);
    EXPECT_TRUE(brain->IsIn(brain->NormalState));
}

TEST_F(Bots, ALearnersOpponentNeverFires) {
    const auto brain = BotAI::Of(Newest());
    for (BotBehaviour* behaviour : {brain->FighterBehaviour.get(), brain->TutorialBehaviour.get()}) {
        brain->ShootingController.Stop();
        brain->SetBotBehaviour(behaviour);
        brain->StartBotAIRoutines();
        EXPECT_EQ(brain->ShootingController.Running(), behaviour != brain->TutorialBehaviour.get());
    }
}

// Close to the learner's bumper, it would drive round them faster than they can turn.
TEST_F(Bots, ALearnersOpponentKeepsItsDistanceAndStandsWhereTheLearnerSeesIt) {
    const auto bot = Newest(), me = BattleController::MyVehicle();
    const auto brain = BotAI::Of(bot);
    brain->SetBotBehaviour(brain->TutorialBehaviour.get());
    bot->MakeRespawn(me->object.World().Point({0, 1, -9}), me->object.Rotation(), /*restoreLife=*/true);
    brain->Target(me);
    brain->GetDirectionsToTarget();
    EXPECT_TRUE(Within(40, [&] {
        const float distance = Distance(bot->object.Position(), me->object.Position());
        // It looks for a place 35 to 55 m in front of the player, and may stop a little beside it.
        return distance > 25 && distance < 65 && bot->LocalVelocity().Length() < 0.3f;
    }));
}

TEST_F(Bots, SpareACountrymanWhoHasNotAttackedLately) {
    const auto bot = Newest(), me = BattleController::MyVehicle();
    BotBehaviour& behaviour = *BotAI::Of(bot)->CurrentBehaviour;
    me->data->country = bot->data->country;
    BotSettings::Instance->broForgivenessTimeout = 2;
    const auto hit = [&] { Dispatcher::Send(EventId::TankTakesDamage, TakenHit{bot->data->playerId, 1, me->data->playerId}); };
    EXPECT_TRUE(behaviour.CheckIfBro(me));
    hit();
    Pass(1.5);
    hit();
    Pass(1.5);
    EXPECT_FALSE(behaviour.CheckIfBro(me));
    Pass(1);
    EXPECT_TRUE(behaviour.CheckIfBro(me));
}

// A bot that couldn't be made doesn't stop later ones from coming.
TEST_F(Bots, ComeAgainAfterAFailure) {
    GameData::maxBotCount = 0;  // none comes later, but missing ones are still replaced up to minBotCount, which is 3
    const auto points = std::exchange(SpawnPoints::instance, {});
    BattleController::RemoveBot(Newest());
    Pass(1);
    EXPECT_EQ(Count(), 2);
    EXPECT_TRUE(log.Has(Log::Level::Error, "A bot can't be made"));

    SpawnPoints::instance = points;
    Newest()->kickBotAt = 0;  // its time is over: it leaves within a few frames, and then missing bots are counted again
    Pass(0.05);
    EXPECT_TRUE(Within(5, [] { return Count() == 3 && Realtime().RoomProperty(RoomKey::bots).As<int>() == 3; }));
}

TEST_F(Bots, ComeBackRightOnTheGroundHoweverTheirWrecksLie) {
    const auto bot = Newest();
    const float upright = SpawnPoints::instance->GetCorrectPosition(bot).y;
    bot->object.Rotation(Quat::Euler(0, 0, 70));
    EXPECT_NEAR(SpawnPoints::instance->GetCorrectPosition(bot).y, upright, 0.01f);
}

TEST_F(Bots, LookAboutAsSoonAsTheyComeBack) {
    const auto bot = Newest();
    const auto brain = BotAI::Of(bot);
    for (const Routine* routine : {&brain->GettingClosestVehicleController, &brain->FindTargetController}) routine->Stop();
    bot->IsAvailable(false);
    brain->Target(nullptr);
    Dispatcher::Send(EventId::TankKilled, Kill{bot->data->playerId, bot->data->playerId});
    EXPECT_TRUE(Within(GameData::respawnTime + 1, [&] { return bot->IsAvailable(); }));
    EXPECT_TRUE(brain->Target());
}

TEST_F(Bots, GoAfterTheEnemyWithTheFewestPursuers) {
    const auto bot = Fighter();
    const auto other = Newest(), me = BattleController::MyVehicle();
    for (const auto& [id, vehicle] : BattleController::allVehicles)
        vehicle->IsAvailable(vehicle == bot->ThisVehicle || vehicle == other || vehicle == me);
    bot->ThisVehicle->object.Position({});
    me->object.Position({10, 0, 0});
    other->object.Position({500, 0, 0});
    bot->ThisVehicle->data->country = "nowhere";  // it spares its countrymen
    BotAI::Of(other)->Target(bot->ThisVehicle);
    EXPECT_EQ(bot->GetClosestEnemyVehicle(), me);
    BotAI::Of(other)->Target(me);
    EXPECT_EQ(bot->GetClosestEnemyVehicle(), other);
}

TEST_F(Bots, AFighterStaysAfterTheWeakestThoughAnotherIsNearer) {
    const auto bot = Fighter();
    const auto other = Newest(), me = BattleController::MyVehicle();
    for (const auto& [id, vehicle] : BattleController::allVehicles)
        vehicle->IsAvailable(vehicle == bot->ThisVehicle || vehicle == other || vehicle == me);
    bot->ThisVehicle->data->country = "nowhere";
    bot->ThisVehicle->object.Position({});
    other->object.Position({10, 0, 0});
    me->object.Position({500, 0, 0});
    me->Armor(1);
    bot->CurrentBehaviour->FindTarget();
    bot->GetClosestEnemyVehicle();  // makes bots attack what is near, but not a fighter that has a target
    EXPECT_EQ(bot->Target(), me);
    me->IsAvailable(false);
    bot->GetClosestEnemyVehicle();
    EXPECT_EQ(bot->Target(), other);
}

TEST_F(Bots, AimAlikeWhateverThePlayersTurretSettings) {
    const auto bot = Newest(), me = BattleController::MyVehicle();
    const auto settings = BattleSettings::Instance;
    const auto slider = settings->turretRotationSensitivityScrollbar;
    BotAI::Of(bot)->Target(me);
    const auto turned = [&](float sensitivity) {
        slider->Value(sensitivity);
        settings->SetTurretRotationSensitivity(slider);
        bot->Turret()->pose.rotation = {};
        me->object.Position(bot->Turret()->World().Point({10, 0, 20}));
        bot->TurretRotation();
        return bot->Turret()->pose.rotation.EulerAngles().y;
    };
    const float calm = turned(0);
    EXPECT_GT(calm, 0);
    EXPECT_NEAR(turned(1), calm, 0.001f);
}

TEST_F(Bots, AtMostOneMoreComesToASmallerTeam) {
    GameData::maxBotCount = 3;
    GameData::gameModes = {GameData::GameMode::Team};
    GameData::Mode(GameData::GameMode::Team);
    for (const auto& [id, data] : BattleController::vehicleData) data->teamId = 1;
    Newest()->data->teamId = 0;
    EXPECT_TRUE(Within(20, [] { return Count() == 4; }));
    Pass(20);
    EXPECT_EQ(Count(), 4) << "one team is still smaller";
}

// Two friends who join a full room as a bot comes would otherwise be separated.
TEST_F(Bots, MakeWayForAPlayerEvenIfTheyHaveJustCome) {
    GameData::gameModes = {GameData::GameMode::Team};
    GameData::Mode(GameData::GameMode::Team);
    GameData::minBotCount = 0;
    GameData::maxPlayers = 4;
    int team = 0;
    for (const auto& [id, data] : BattleController::vehicleData) data->teamId = team++ % 2;
    Realtime().SetRoomProperties({{RoomKey::bots, 0}});
    TankData friends;
    friends.playerId = 5;
    EXPECT_GE(Matchmaking::MatchMaker::GetTeamForNewPlayer(friends), 0);
}

// A newcomer who follows a friend into a room of level 2 would hardly destroy any of the friend's usual opponents.
TEST_F(Bots, MakeWayForWeakerOnesWhenANewcomerJoins) {
    const auto groups = [] {
        std::set<int> found;
        for (const auto& [id, vehicle] : BattleController::allVehicles)
            if (vehicle->IsBot()) found.insert(vehicle->VehicleInfo()->vehicleGroup);
        return found;
    };
    const auto destroyAll = [] {
        for (const auto& [id, vehicle] : std::map(BattleController::allVehicles))
            if (vehicle->IsBot()) Dispatcher::Send(EventId::TankTakesDamage, TakenHit{id, 2 * vehicle->MaxArmor(), 1});
    };
    Realtime().SetRoomProperties({{RoomKey::level, 2}});
    BotDispatcher::Instance->CreateBot(BotBehaviours::Target, /*randomEquipment=*/false);
    Pass(0.5);
    EXPECT_TRUE(groups().contains(2));

    BattleController::MyVehicle()->data->newbie = true;
    destroyAll();
    EXPECT_TRUE(Within(40, [&] { return groups() == std::set{1} && Count() == 3; }));
}

TEST_F(Bots, TheWorstLeaveAnOverfullRoom) {
    const auto best = Newest();
    best->statistics->score = 1000;
    Pass(0.5);
    GameData::maxPlayers = 2;
    BotDispatcher::Instance->CheckIfBotsRequired(/*waitBeforeBotCreating=*/false);
    constexpr int firstBot = ViewIds::OfRoom(/*master=*/1, 1) + BotDispatcher::DEFAULT_BOT_ID;
    EXPECT_TRUE(BattleController::IsLeaving(firstBot)) << "otherwise a count in this frame would send another one away";
    Pass(0.5);
    EXPECT_EQ(Count(), 1);
    EXPECT_TRUE(best);
}

TEST_F(Bots, AreTakenOnlyFromTheMasterAndOnlyWhenTheyCanBe) {
    // A master's bots belong to the room, so their events come in the room's name.
    constexpr int view = ViewIds::OfRoom(/*master=*/1, 50), botsId = view + BotDispatcher::DEFAULT_BOT_ID, master = Peer::room,
                  stranger = 7;
    const auto isTaken = [&](int sender, int playerId, int team, const char* body, float x) {
        const TankData data{.playerId = playerId, .maxArmor = 100, .armor = 100, .speed = 100, .rof = 20, .teamId = team};
        constexpr int unknownBehaviour = 99;
        const NetValue::Array bot = {body, data, unknownBehaviour, /*kickBotAt=*/1e9, /*vehicleId=*/1, Vec3{x, 20, 0}, Quat{}};
        constexpr auto botSpawn = uint8_t(BattleController::BattleEvent::BotSpawn);
        Realtime().DeliverEvent(botSpawn, NetValue::Table{{"botPhotonId", view}, {"data", bot}}, sender);
        return bool(BattleController::Vehicle(playerId));
    };
    EXPECT_FALSE(isTaken(stranger, botsId, 0, "01_DV_bot", 0));
    EXPECT_FALSE(isTaken(master, 77, 0, "01_DV_bot", 0)) << "a person's number";
    EXPECT_FALSE(isTaken(master, botsId, 2, "01_DV_bot", 0)) << "of a third team";
    EXPECT_FALSE(isTaken(master, botsId, 0, "01_DV_battle", 0)) << "a player's vehicle";
    EXPECT_FALSE(isTaken(master, botsId, 0, "01_DV_bot", NAN)) << "at no place";
    ASSERT_TRUE(isTaken(master, botsId, 0, "01_DV_bot", 0));
    ASSERT_TRUE(Within(5, [] { return bool(BotAI::Of(Newest())); }));
    // There is no behaviour with that number, so the bot gets this one.
    EXPECT_EQ(BotAI::Of(Newest())->CurrentBehaviour, BotAI::Of(Newest())->TargetBehaviour.get());
}
