#include <gtest/gtest.h>

#include <tuple>

#include "engine/data/Templates.h"
#include "engine/device/Log.h"
#include "engine/device/UnexpectedErrors.h"
#include "engine/objects/Scenes.h"
#include "engine/physics/SphereCollider.h"
#include "engine/sprites/TextMesh.h"
#include "game/battle/bonuses/BonusAmounts.h"
#include "game/battle/bonuses/BonusDispatcher.h"
#include "game/battle/bonuses/BonusItem.h"
#include "game/battle/bonuses/BonusPoints.h"
#include "game/battle/bonuses/GoldRush.h"
#include "game/battle/connection/HighPingDetector.h"
#include "game/battle/connection/RoomProperties.h"
#include "game/battle/course/BattleController.h"
#include "game/battle/course/BattleEvents.h"
#include "game/battle/course/GameDataBattle.h"
#include "game/battle/report/BattleStatisticsManager.h"
#include "game/bots/brain/BotAI.h"
#include "game/bots/population/BotDispatcher.h"
#include "game/foundation/events/EventInfo_U.h"
#include "game/hud/chat/BattleChatCommands.h"
#include "game/hud/chat/BattleChatPanelItem.h"
#include "game/link/catalogue/GameDataCatalogues.h"
#include "game/peers/Gate.h"
#include "game/peers/Peer.h"
#include "game/peers/Strength.h"
#include "game/vehicles/base/PublishedValues.h"
#include "game/vehicles/base/VehicleController.h"
#include "harness/BattleScene.h"
#include "harness/Guest.h"

namespace {
template <class Condition>
bool Within(double seconds, const Condition& isSo) {
    for (int frame = 0; frame < seconds * 60 && !isSo(); ++frame) BattleFrame();
    return isSo();
}

// An offline battle that has just begun, in which no bonus appears by itself.
struct Bonuses : testing::Test, BattleScene {
    Bonuses() {
        GameData::BonusChancesData.minPlayersForSpawn = 99;
        GameData::IsGoldRushEnabled = true;
        Realtime().clock = [] { return 1 + Now::time; };  // a room's time of 0 counts as none
        Realtime().OfflineMode(true);
        Load();
        // Bots have the highest numbers, so the last vehicle is one.
        const auto hasEnemy = [] {
            return BattleController::allVehicles.size() > 1 && BattleController::allVehicles.rbegin()->second->IsAvailable();
        };
        while (!BattleController::PlayerInBattle() || !hasEnemy()) BattleFrame();
        me = BattleController::MyVehicle();
        enemy = BattleController::allVehicles.rbegin()->second;
    }
    ~Bonuses() override {
        Realtime().OfflineMode(false);
        Frame::DestroyEverything();
    }

    Ref<BonusItem> Newest(size_t count = 1) {  // waits up to 5 s for `count` of them
        Within(5, [&] { return BonusDispatcher::BonusItems().size() >= count; });
        return BonusDispatcher::BonusItems().empty() ? Ref<BonusItem>() : BonusDispatcher::BonusItems().back();
    }
    Ref<BonusItem> Place(const std::string& name, Vec3 at, BonusInfo info = {}) {
        BonusDispatcher::Instance->BonusSpawn(name, at, Realtime().AllocateSceneViewId(), /*isMapBonus=*/false, info);
        return Newest();
    }
    static void Ask(const Ref<BonusItem>& item, const Ref<VehicleController>& vehicle) {
        Dispatcher::Send(EventId::TryingTakeItem, BonusRequest{item->Id(), vehicle->data->playerId});
    }

    Ref<VehicleController> me, enemy;
};
}

TEST_F(Bonuses, ActOnceOnTheVehicleThatStandsThereWhenTheyAppear) {
    const int attack = me->Attack();
    const auto item = Place("Bonus_Attack", me->object.Position(), {.appearanceTime = Realtime().Time() + 2});
    Ask(item, me);
    EXPECT_FALSE(Within(1.8, [&] { return !item; })) << "it isn't there yet";
    ASSERT_TRUE(Within(1, [&] { return !item; }));
    EXPECT_EQ(me->Attack(), attack * 3 / 2);
}

TEST_F(Bonuses, OfAnotherKindOnTheSameValueTakeTheEarlierOnesPlace) {
    const int attack = me->Attack();
    for (const auto& [name, halves] : {std::pair("Bonus_Attack", 3), {"Bonus_Missile", 5}, {"Bonus_Attack", 3}}) {
        const auto item = Place(name, me->object.Position());
        ASSERT_TRUE(Within(1, [&] { return !item; }));
        EXPECT_EQ(me->Attack(), attack * halves / 2) << name;
    }
}

TEST_F(Bonuses, DoNotHoldTheBotThatHasTakenThem) {
    ASSERT_TRUE(Within(5, [&] { return enemy->CurrentSpeed() > 2; }));
    const auto brain = BotAI::Of(enemy);
    const auto item = Place("Bonus_Silver", enemy->object.Position() + Vec3::Up * 3 + enemy->object.Rotation().Forward() * 10);
    brain->ClosestBonus = item;
    brain->SetState(&brain->TakingBonusState, /*save=*/true);
    brain->ClosestBonus = {};  // as if it had last looked round from too far away
    Ask(item, enemy);
    ASSERT_TRUE(Within(1, [&] { return !item; }));
    EXPECT_FALSE(brain->IsIn(brain->TakingBonusState));
}

TEST_F(Bonuses, GoToTheFirstPlayerWhoAsksFromNearby) {
    const int silver = ProfileInfo::Silver();
    const auto item = Place("Bonus_Silver", me->object.Position() + me->object.Rotation().Forward() * 12, {.amount = 120});
    enemy->object.Position(item->object.Position() + Vec3::Up * 900);
    Peer::Forget();  // otherwise the enemy may have passed the bonus on the way
    Ask(item, enemy);
    EXPECT_FALSE(item->IsTaken());
    Ask(item, me);
    Ask(item, me);
    Log::MayTell({"Trying to register existing BotAI!"});                        // the player has been the master all the time
    Dispatcher::Send(EventId::NowImMaster, EventInfo_B(/*hasMadeRoom=*/false));  // as if the last master had given it and left at once
    EXPECT_EQ(ProfileInfo::Silver(), silver + 120);
}

// The ring that planes fly through is wide. At a low latency, a plane that touches its rim seems too far from its middle to
// have been there.
TEST_F(Bonuses, AreTouchedAtTheirRim) {
    const auto item = Place("Bonus_Silver", me->object.Position() + me->object.Rotation().Forward() * 12);
    enemy->object.Position(item->object.Position() + Vec3::Up * 900);
    Peer::Forget();
    const auto ring = Templates::Load("drovane/vehicles:Bonus_Silver")->Get<SphereCollider>();
    const float usual = std::exchange(ring->radius, 900.f);
    Ask(item, enemy);
    EXPECT_TRUE(item->IsTaken());
    ring->radius = usual;
}

// After a delay on the network, news of a bonus and of a player who has touched it come together, or when somebody else already has it.
TEST_F(Bonuses, AreSeenTakenBeforeTheyAreBuiltAndWhenTheyHaveGone) {
    Pass(20);                   // for 20 s, newcomers believe that others had touched a bonus before they came
    me->Armor(me->MaxArmor());  // the enemy has shot at the player, whose wreck would leave another bonus
    const Guest guests[] = {{2, me->object.Position() + Vec3::Up * 40}, {3, me->object.Position() + Vec3::Up * 45}};
    const auto ask = [&](const Guest& guest, int bonus) {
        Dispatcher::Send(EventId::TryingTakeItem, BonusRequest{bonus, guest.vehicle->data->playerId});
    };
    const auto isBelieved = [](const Guest& guest) {
        const VehicleEffect effect(1, VehicleEffect::ParameterType::Attack, VehicleEffect::ModifierType::Product, 1.5f, 20,
                                   Realtime().Time(), BonusType::Attack, IEIcon::None, 0);
        return Peers::Strength::TakeEffect(*guest.vehicle, effect);
    };
    const int bonus = Realtime().AllocateSceneViewId();
    const Vec3 behind = guests[0].vehicle->object.Position() - Vec3::Up * 15;  // the guest has already gone on
    BonusDispatcher::Instance->BonusSpawn("Bonus_Attack", behind, bonus, /*isMapBonus=*/false, {});
    ask(guests[0], bonus);
    EXPECT_FALSE(Newest()) << "it goes to the player as soon as it is built";
    EXPECT_TRUE(isBelieved(guests[0]));

    EXPECT_FALSE(isBelieved(guests[1])) << "this player hasn't touched it";
    ask(guests[1], bonus);
    EXPECT_TRUE(isBelieved(guests[1]));
}

// When two players touch a bonus, this device may hear of one first, and the master of the other.
TEST_F(Bonuses, CountForEachPlayerWhoHasTouchedThem) {
    constexpr int worth = 5;
    const Guest guests[] = {{2, me->object.Position() + Vec3::Up * 40}, {3, me->object.Position() + Vec3::Up * 45}};
    const int bonus = Realtime().AllocateSceneViewId();
    BonusDispatcher::Instance->BonusSpawn("Bonus_Experience", guests[0].vehicle->object.Position(), bonus, /*isMapBonus=*/false,
                                          {.amount = worth});
    for (const Guest& guest : guests) Dispatcher::Send(EventId::TryingTakeItem, BonusRequest{bonus, guest.vehicle->data->playerId});
    EXPECT_FALSE(Newest()) << "the first has got it";
    for (const Guest& guest : guests) {
        BattleController::Instance->OnPlayerPropertiesChanged(guest.vehicle->data->playerId, {{KeyForScore, 1000}});
        EXPECT_EQ(guest.vehicle->statistics->score, worth) << "whatever the player tells";
    }
}

// A hostile master can send anything, and does so over the network.
TEST_F(Bonuses, OfAMasterAreGivenOnceAndOnlyToPlayersWhoCanHaveTouchedThem) {
    const auto give = [&](BonusType type, int amount) {
        BattleController::Instance->EventRaised(
            Dispatcher::DISPATCHER_EVENT_CODE,
            Dispatcher::NetEventAdapter{EventId::ItemTaken, std::make_shared<EventInfo_III>(TakenItem{type, amount, me->data->playerId})},
            {Realtime().MasterNumber()});
    };
    const auto isMoved = [&] {  // whoever gets the pot is moved to another spawn point
        const Vec3 before = me->object.Position();
        give(BonusType::GoldRush, 0);
        return !Near(me->object.Position(), before);
    };
    const int silver = ProfileInfo::Silver();
    give(BonusType::Silver, 500);
    EXPECT_EQ(ProfileInfo::Silver(), silver) << "there is none";
    const auto here = [&] { return me->object.Position() + Vec3::Up * 40; };
    Place("Bonus_Silver", here(), {.amount = 120});
    give(BonusType::Silver, 500);
    EXPECT_EQ(ProfileInfo::Silver(), silver) << "more than it holds";
    for (int i = 0; i < 3; ++i) give(BonusType::Silver, 120);
    EXPECT_EQ(ProfileInfo::Silver(), silver + 120);

    // Of two equal bonuses, the later one is taken and goes first. Both count.
    ASSERT_TRUE(Within(60, [] { return BonusDispatcher::BonusItems().empty(); }));
    const int before = ProfileInfo::Silver();
    for (int i = 0; i < 2; ++i) Place("Bonus_Silver", here() + Vec3{20, 0, 0}, {.amount = 140});
    ASSERT_TRUE(Within(60, [] { return BonusDispatcher::BonusItems().size() == 2; }));
    give(BonusType::Silver, 140);
    BonusDispatcher::BonusItems().back()->object.Destroy();
    BattleFrame();
    give(BonusType::Silver, 140);
    EXPECT_EQ(ProfileInfo::Silver(), before + 2 * 140);

    EXPECT_FALSE(isMoved());
    Place("Bonus_GoldRush", here());
    EXPECT_TRUE(isMoved());
    Place("Bonus_GoldRush", here());
    EXPECT_FALSE(isMoved()) << "so soon again";
}

TEST_F(Bonuses, AndBotsOfAMasterDoNotFillTheMap) {
    using enum BattleController::BattleEvent;
    const auto spawn = [](BattleController::BattleEvent code, const NetValue::Table& content) {
        BattleController::Instance->EventRaised(uint8_t(code), content, {Realtime().MasterNumber()});
    };
    const auto model = GameData::vehicleInfos.at(1);
    const Vec3 place = me->object.Position();
    constexpr double leavesAt = 1e9;
    for (int i = 0; i < 150; ++i) {
        const ViewId view = Realtime().AllocateSceneViewId();
        TankData bot = *me->data;
        bot.playerId = view + BotDispatcher::DEFAULT_BOT_ID;
        spawn(BotSpawn, {{"botPhotonId", view},
                         {"data", NetValue::Array{model->TemplateNameBot(), bot, /*behaviour=*/0, leavesAt, model->id, place, Quat{}}}});
        const NetValue::Array bonus{"Bonus_Silver", place + Vec3::Forward * 12, false, BonusInfo{.amount = 50}};
        spawn(BonusSpawn, {{"bonusPhotonId", Realtime().AllocateSceneViewId()}, {"data", bonus}});
    }
    EXPECT_LE(BattleController::allVehicles.size(), 1u + GameData::maxPlayers);  // the player, and a bot for each place of a room
    EXPECT_TRUE(log.Has(Log::Level::Error, "all layers are busy"));
    Newest(BonusDispatcher::MOST_BONUSES);
    EXPECT_EQ(BonusDispatcher::BonusItems().size(), BonusDispatcher::MOST_BONUSES);
}

TEST_F(Bonuses, ADeathIsPaidForOnceThoughItIsToldLateAndAgain) {
    const Guest guest(1, me->object.Position() + Vec3::Up * 50);
    const int victim = guest.vehicle->data->playerId;
    int heard = 0;  // the master drops a bonus for each of them
    Dispatcher::Subscribe(EventId::TankKilled, &*me, [&] { ++heard; });
    for (int life = 1; life <= 2; ++life) {
        guest.vehicle->IsAvailable(true);
        guest.vehicle->IsAvailable(false);  // by a state that has overtaken the event
        for (int told = 0; told < 3; ++told) Dispatcher::Send(EventId::TankKilled, Kill{victim, me->data->playerId});
        EXPECT_EQ(me->statistics->kills, life);
        EXPECT_EQ(heard, life);
    }
}

TEST_F(Bonuses, TheLogTellsWhoseKillItWasWhatItLeftAndWhoTookThat) {
    GameData::BonusChancesData = {.minPlayersForSpawn = 99, .goldChance = 0, .silverChance = 1, .experienceChance = 0};
    const Guest guest(1, enemy->object.Position());  // player 101 in the room
    const std::string kill = "Kill of Boris (" + std::to_string(enemy->data->playerId) + "): ";
    std::tie(me->data->playerName, enemy->data->playerName, guest.vehicle->data->playerName) = std::tuple("Anna", "Boris", "Carl");
    const Log::Record log;
    const auto hit = [&](const Ref<VehicleController>& attacker, int damage) {
        Dispatcher::Send(EventId::TankTakesDamage, TakenHit{enemy->data->playerId, damage, attacker->data->playerId});
    };
    hit(me, 10);
    hit(guest.vehicle, 1'000'000);
    const auto tells = [&](const std::string& text) { return log.Has(Log::Level::Info, kill + text); };
    EXPECT_TRUE(tells("doesn't count as the player's: Carl (101) destroyed it. Damage: Anna"));
    EXPECT_TRUE(Within(5, [&] { return tells("left "); }));
    EXPECT_TRUE(Within(5, [&] { return tells("Carl (101) took its "); }));

    ASSERT_TRUE(Within(60, [&] { return enemy->IsAvailable(); }));
    hit(me, 1'000'000);
    EXPECT_TRUE(tells("counts as the player's, though a battle without the game server pays nothing. Damage: Anna"));
}

// `goldChanceMin` is what is left of the chance for gold at high levels, not a chance of its own.
TEST_F(Bonuses, AreNotLeftWhereAHostGivesThemNoChance) {
    GameData::BonusChancesData = {.minPlayersForSpawn = 99, .goldChanceMin = 40, .goldChance = 0, .silverChance = 0, .experienceChance = 0};
    BonusDispatcher::GenerateKillBonus(enemy, me);
    EXPECT_FALSE(Newest());
}

TEST_F(Bonuses, FillNoMorePointsThanTheMapHas) {
    Templates::Build("points", "Points : BonusPoints\n    Point0 at=0,3,0\n    Point7 at=4,3,0");
    BonusDispatcher::Instance->GenerateMapBonuses(5);
    Newest(2);
    ASSERT_EQ(BonusDispatcher::BonusItems().size(), 2u);
    EXPECT_EQ(Realtime().RoomProperty(RoomKey::bonuses).As<int>(), 2);

    for (const auto& item : std::vector(BonusDispatcher::BonusItems())) BonusDispatcher::RemoveForAll(item);
    BattleFrame();
    EXPECT_EQ(Realtime().RoomProperty(RoomKey::bonuses).As<int>(), 0);
    BonusDispatcher::Instance->GenerateMapBonuses(5);
    EXPECT_EQ(Realtime().RoomProperty(RoomKey::bonuses).As<int>(), 2) << "point 0 is free again, too";

    // This is how other devices make a bonus. They ask whether a vehicle was destroyed there, but a bonus of the map needs none.
    Newest(2);
    BonusDispatcher::Instance->BonusSpawn("Bonus_Silver", {0, 3, 0}, Realtime().AllocateSceneViewId(), /*isMapBonus=*/true, {},
                                          /*needsCause=*/true);
    EXPECT_TRUE(Within(5, [] { return BonusDispatcher::BonusItems().size() == 3; }));
}

TEST_F(Bonuses, TheGoldRushGoesFromTheBestEnemyToThePlayerWhoTakesThePotAndKeepsIt) {
    enemy->statistics->score = 100000;
    for (int stake : {50, -40, 50}) GoldRush::PlayerStake(stake);
    EXPECT_EQ(GoldRush::TotalStake(), GoldRush::MAX_AWARD) << "nobody takes gold out";
    ASSERT_EQ(GoldRush::Leader(), enemy->data->playerId);

    BonusDispatcher::GenerateKillBonus(enemy, me, me->object.Position());
    EXPECT_EQ(GoldRush::Leader(), 0);
    ASSERT_TRUE(Within(5, [] { return GoldRush::AwardPermission(); }));
    EXPECT_EQ(GoldRush::Leader(), BattleController::MyPlayerId());

    BattleController::EndBattle(BattleController::EndBattleCause::Timeouted);
    EXPECT_EQ(BattleStatisticsManager::BattleStats()[BattleCounter::EarnedGold], GoldRush::MAX_AWARD);
    EXPECT_EQ(GoldRush::TotalStake(), 0);
}

TEST_F(Bonuses, LatecomersKnowThePotAndOnlyThoseWhoMayDoSoWriteIt) {
    constexpr int leader = 2, other = 3;
    Realtime().SetRoomProperties({{RoomKey::stake, 40}, {RoomKey::goldLeader, leader}});
    GoldRush::ActivateForBattle();
    Dispatcher::Send(EventId::MainTankAppeared);

    const std::pair<int, NetValue::Table> forgeries[] = {
        {other, {{RoomKey::stake, 0}}},    {other, {{RoomKey::goldLeader, other}}},
        {leader, {{RoomKey::stake, 90}}},  {leader, {{RoomKey::awardPermission, true}}},
        {leader, {{RoomKey::stake, 0.f}}},  // the leader may write 0, but not as a float
    };
    const auto write = [](const NetValue::Table& changed, int sender) {
        BattleController::Instance->RoomPropertiesChanged(changed, sender);
    };
    for (const auto& [sender, changed] : forgeries) write(changed, sender);
    EXPECT_EQ(std::tuple(GoldRush::TotalStake(), GoldRush::Leader(), GoldRush::AwardPermission()), std::tuple(40, leader, false));

    Realtime().SetRoomProperties({{RoomKey::goldLeader, 0}});
    write({{RoomKey::goldLeader, other}}, other);
    write({{RoomKey::stake, 0}}, other);
    EXPECT_EQ(GoldRush::TotalStake(), 0) << "the player has picked it up and kept it";
}

TEST_F(Bonuses, TheMasterRepairsWhatAStrangerLeavesInTheRoomForLatecomers) {
    Realtime().SetRoomProperties({{RoomKey::stake, 40}});
    const NetValue::Table before = Realtime().CurrentRoom()->properties;
    const NetValue::Table forged = {{enemy->published->PropertyKey(KeyForHealth), 1},
                                    {enemy->published->PropertyKey(KeyForScore), {}},
                                    {RoomKey::stake, 90},
                                    {RoomKey::goldLeader, 5}};
    for (const auto& [key, value] : forged) const_cast<Room*>(Realtime().CurrentRoom())->properties[key] = value;
    constexpr int stranger = 3;
    BattleController::Instance->RoomPropertiesChanged(forged, stranger);
    BattleFrame();
    EXPECT_EQ(NetValue(Realtime().CurrentRoom()->properties).ToString(), NetValue(before).ToString());
}

TEST_F(Bonuses, ABotDropsThePotWhenItLeavesThoughItsMasterHadItBefore) {
    Realtime().SetRoomProperties({{RoomKey::stake, 40}, {RoomKey::goldLeader, enemy->data->playerId}});
    GoldRush::AwardPermission(true);
    BattleController::RemoveBot(enemy);
    const auto drop = Newest();
    ASSERT_TRUE(drop);
    EXPECT_EQ(drop->bonusType, BonusType::GoldRush);
}

TEST_F(Bonuses, ThePotAlwaysHasSomebodyWhoCanWinIt) {
    const Guest guest(2, me->object.Position() + Vec3::Up * 40);
    Realtime().SetRoomProperties({{RoomKey::stake, 40}, {RoomKey::goldLeader, guest.vehicle->data->playerId}});
    guest.vehicle->object.Destroy();
    const auto drop = Newest();
    ASSERT_TRUE(drop) << "it falls where the player was";
    EXPECT_EQ(drop->bonusType, BonusType::GoldRush);
    EXPECT_EQ(GoldRush::Leader(), 0);

    // Somebody took the pot and left before anybody knew. Then another player gets it.
    BonusDispatcher::RemoveForAll(drop);
    EXPECT_TRUE(Within(15, [&] { return GoldRush::Watch(), bool(BattleController::Vehicle(GoldRush::Leader())); }));
}

// The master's message that the pot has no leader any more can arrive before the leader is gone here.
TEST_F(Bonuses, EveryDeviceShowsThePotThatAPlayerHasLeft) {
    const Guest master(1, me->object.Position() + Vec3::Up * 40);
    const int masterNumber = master.vehicle->data->playerId;
    Bytes message{uint8_t(ToClient::MasterChanged)};
    ByteWriter(message).UInt16(uint16_t(masterNumber));
    Realtime().Receive(message, /*reliable=*/true);
    ASSERT_FALSE(Realtime().IsMaster());
    GoldRush::TotalStake(40);
    for (const bool isTimeOver : {true, false}) {
        const Guest guest(2 + isTimeOver, me->object.Position() + Vec3::Up * 80);
        const BonusInfo pot{.amount = 40, .ownerId = guest.vehicle->data->playerId};
        const Vec3 place = guest.vehicle->object.Position();
        const ViewId view = ViewIds::OfRoom(masterNumber, 1 + isTimeOver);
        ASSERT_EQ(GoldRush::Leader(), 0);
        isTimeOver ? Dispatcher::Send(EventId::TankOutOfTime, AboutPlayer{pot.ownerId}) : guest.vehicle->object.Destroy();
        BattleFrame();
        BonusDispatcher::Instance->BonusSpawn("Bonus_GoldRush", place, view, /*isMapBonus=*/false, pot, /*needsCause=*/true);
        EXPECT_TRUE(Within(5, [&] { return bool(NetworkView::Find(view)); })) << "the player's time is over: " << isTimeOver;
    }
}

TEST_F(Bonuses, TheChatShowsTheNewestThreeLinesForAWhile) {
    const auto lines = [] {  // from top to bottom
        auto items = Scenes::FindAll<BattleChatPanelItem>();
        std::ranges::sort(items, std::greater(), [](const auto& line) { return line->object.pose.position.y; });
        std::string shown;
        for (const auto& line : items)
            if (line->wrapper->Shown()) shown += std::string(line->lblMessage->text) + " ";
        return shown;
    };
    using enum BattleChatCommands::Id;
    for (auto call : {Attack, HelpMe, Negative, Thanks})
        BattleChatCommands::Instance->SendChatMessage(BattleController::MyPlayerId(), call);
    EXPECT_EQ(lines(), "Thanks! Negative! Help me! ");
    BattleChatCommands::Instance->OpenChatCommands();
    EXPECT_FALSE(BattleChatCommands::OnScreen()) << "too soon";
    EXPECT_TRUE(Within(10.5, [&] { return lines().find('!') == std::string::npos; }));

    for (int command : {-1, 0, 5, 6}) {  // there are 0 to 5
        EventInfo_U call = ChatCall{2, command};
        EXPECT_EQ(Gate::MaySend(2, EventId::BattleChatCommand, call), command == 0 || command == 5);
    }
}

// Each character is a sample, H for a high one, and below it is the verdict: + and - switch the alarm, X leaves the battle. The alarm
// changes only after half a period, which is four samples.
TEST(HighPing, WarnsWhenMostSamplesAreHighAndLeavesAtTheFourth) {
    const std::pair<std::string, std::string> cases[] = {
        {"HHH.....HHH.", "...+.-.....+"},
        {".H.H.H.H", ".......X"},
        {".....HHHHHH.", "...........+"},  // a period has eight samples, so each has only three of the high ones
    };
    for (const auto& [samples, expected] : cases) {
        HighPingDetector::Window window(8);
        std::string verdicts;
        for (char sample : samples) verdicts += ".+-X"[int(window.Take(sample == 'H'))];
        EXPECT_EQ(verdicts, expected) << samples;
    }
}
