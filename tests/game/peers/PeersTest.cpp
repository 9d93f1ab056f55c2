#include <gtest/gtest.h>

#include "engine/device/Log.h"
#include "game/battle/bonuses/BonusDispatcher.h"
#include "game/battle/bonuses/BonusItem.h"
#include "game/battle/connection/GameDataBots.h"
#include "game/battle/connection/RoomProperties.h"
#include "game/battle/course/BattleEvents.h"
#include "game/battle/course/GameDataBattle.h"
#include "game/battle/course/ScoreCounter.h"
#include "game/battle/course/SpawnPoints.h"
#include "game/battle/report/BattleStatisticsManager.h"
#include "game/foundation/events/EventInfo_U.h"
#include "game/link/catalogue/GameDataCatalogues.h"
#include "game/peers/Gate.h"
#include "game/peers/Peer.h"
#include "game/vehicles/consumables/ConsumableInfo.h"
#include "game/vehicles/consumables/EventInfo_IE.h"
#include "game/vehicles/shells/Hits.h"
#include "harness/Guest.h"

using namespace Peers;

// What this device believes about other players' vehicles.
namespace {
using ShellType = GunShellInfo::ShellType;
constexpr bool restoreLife = true;

struct OtherPlayers : testing::Test, BattleScene {
    explicit OtherPlayers(bool withBots = false) {
        GameData::isBotsEnabled = withBots;
        GameData::respawnTime = 10;
        GameData::maxInactivityTime = GameData::BattleDuration = 1e6;
        Realtime().OfflineMode(true);
        Load();
        EXPECT_TRUE(Within(60, [] { return BattleController::PlayerInBattle(); }));
        me = BattleController::MyVehicle();
        Comes(1, 30);
    }
    void Comes(int number, float height) {
        guest.emplace(number, Over(me, height));
        EXPECT_TRUE(Within(1, [&] { return guest->Tell({Over(me, height), {}}), guest->vehicle->IsAvailable(); }));
    }
    ~OtherPlayers() override {
        Realtime().OfflineMode(false);
        Frame::DestroyEverything();
    }

    static Vec3 Over(const Ref<VehicleController>& vehicle, float height) { return vehicle->object.Position() + Vec3::Up * height; }
    static int Number(const Guest& guest) { return guest.vehicle->data->playerId; }
    int Mine() const { return me->data->playerId; }

    // Waits until effects from before this player came are over, so that everybody's strength is known.
    static void KnowAll() { Pass(60); }

    bool LivesFor(double seconds) {
        return !Within(seconds, [&] { return guest->Tell({guest->vehicle->object.Position(), {}}), !guest->vehicle->IsAvailable(); });
    }
    void Publish(int armor) { BattleController::Instance->OnPlayerPropertiesChanged(Number(*guest), {{KeyForHealth, armor}}); }
    void HitGuest(int times) {
        for (int i = 0; i < times; ++i) Hits::SendDamage(guest->vehicle, 80, Mine(), ShellType::Usual);
    }
    static bool Believes(int sender, EventId id, EventInfo&& info) {
        return Gate::MaySend(sender, id, info) && Gate::Admit({sender}, id, info);
    }
    bool BelievesHit(int damage, ShellType shellType = ShellType::Usual) {
        return Shots::TakeHit({Mine(), damage, Number(*guest), shellType});
    }
    static void Tell(const Guest& victim, int attacker, int damage) {
        Believes(Number(victim), EventId::TankDamageApplied, AppliedDamage{Number(victim), damage, attacker});
    }

    Ref<VehicleController> me;
    std::optional<Guest> guest;
};

struct Bots : OtherPlayers {
    Bots() : OtherPlayers(/*withBots=*/true) {}
};
}

// ---- Shots

// Shots that a slow connection delivers at once were fired one after the other. None is lost, and on a good connection none
// takes effect late.
TEST_F(OtherPlayers, HurtAsFastAsTheirGunsFire) {
    KnowAll();
    constexpr double every = 60.0 / plainRateOfFire;  // seconds
    constexpr int damage = 100;                       // of a shot at the weakest spot
    me->MaxArmor(10'000);
    const auto felt = [&] { return (me->MaxArmor() - me->Armor()) / damage; };
    const struct {
        const char* what;
        double every;  // seconds between shots; 0: those of the gun, half a second more and less in turns
        bool isBoosted;
        int least, most;  // how many of ten have taken effect when the last one comes
    } cases[] = {
        {"as it fires", every, false, 10, 10},
        {"as it fires, on a line that wavers by half a second", 0, false, 10, 10},
        {"as it fires with the bonus that it has bought", every / 2, true, 10, 10},
        {"twice as fast without any", every / 2, false, 6, 9},
        {"all at once", 0.01, false, 1, 2},
    };
    for (const auto& one : cases) {
        SCOPED_TRACE(one.what);
        Peer::ReturnsToLife(*guest->vehicle);
        me->Armor(me->MaxArmor());
        const VehicleEffect loaded = Strength::OfNextLife(BonusType::Reload);
        if (one.isBoosted) EXPECT_TRUE(Believes(Number(*guest), EventId::TankEffectApply, EventInfo_IE(Number(*guest), loaded)));
        guest->vehicle->ROF(one.isBoosted ? 2 * plainRateOfFire : plainRateOfFire);
        for (int i = 0; i < 10; ++i) {
            Pass(one.every > 0 ? one.every : i % 2 ? every - 0.5 : every + 0.5);
            guest->Call("Shoot", {Mine(), Vec3{}, damage});
        }
        EXPECT_GE(felt(), one.least);
        EXPECT_LE(felt(), one.most);
        Pass(10 * every);
        EXPECT_EQ(felt(), 10);
        Pass(one.isBoosted ? 60 : 0);  // until the bonus is over
    }

    // A shot with the damage of five takes effect only when five could have been fired.
    me->Armor(me->MaxArmor());
    guest->Call("Shoot", {Mine(), Vec3{}, 5 * damage});
    Pass(every);
    EXPECT_EQ(felt(), 0);
    Pass(3 * every);
    EXPECT_EQ(felt(), 5);

    const TakenHit hit{Mine(), 80, Number(*guest)};
    EXPECT_FALSE(Shots::TakeToldHit(hit)) << "this gun hits at once, and tells its hits by the call that fires";
    for (const EventId id : {EventId::TankTakesDamage, EventId::ShellHit})
        EXPECT_FALSE(Believes(Number(*guest), id, hit)) << "told to the victim alone";
}

TEST_F(OtherPlayers, HurtOnlyTheLifeThatTheyHaveFiredAt) {
    for (int i = 0; i < 12; ++i) guest->Call("Shoot", {Mine(), Vec3{}, 80});
    ASSERT_TRUE(Within(30, [&] { return !me->IsAvailable(); }));
    Shots::Land(EventId::TankTakesDamage, {Mine(), 80, Number(*guest)});  // on the wreck
    ASSERT_TRUE(Within(30, [&] { return me->IsAvailable(); }));
    Pass(20);
    EXPECT_EQ(me->Armor(), me->MaxArmor());
}

// What players touch while they are disconnected becomes known before their first state after it, or when that already
// shows them elsewhere.
TEST_F(OtherPlayers, DriveOnWhileTheirLinesAreCut) {
    constexpr float cut = 6;  // seconds; what a vehicle drives in three is always within its reach
    const Vec3 before = guest->vehicle->object.Position();
    const float topSpeed = (FastestOf(*guest->vehicle) - 10) / float(Peer::tolerance);  // FastestOf adds 10 m/s and the tolerance
    const float way = cut * topSpeed;
    const auto stream = [&](Vec3 place, double seconds) {
        for (const double end = Now::time + seconds; Now::time < end; Pass(0.1)) guest->Tell({place, {}});
    };
    stream(before, 30);
    const Vec3 touched = before + Vec3::Right * (ReachOf(*guest->vehicle) + 0.3f * way);
    EXPECT_FALSE(IsWithinReach(*guest->vehicle, touched));
    Pass(cut);
    EXPECT_TRUE(IsWithinReach(*guest->vehicle, touched));
    stream(before - Vec3::Right * way, 5);
    EXPECT_TRUE(IsWithinReach(*guest->vehicle, touched));
    stream(before, 30);
    EXPECT_FALSE(IsWithinReach(*guest->vehicle, touched));
}

// They have a new number in the room each time.
TEST_F(OtherPlayers, GainNothingByComingAgainAndAgain) {
    KnowAll();
    int hits = 0, falls = 0;
    for (int number = 2; number < 8; ++number) {
        Comes(number, -25);  // in the ground, where nobody can hit the vehicle
        Peer::Entered(Number(*guest));
        for (int i = 0; i < 10; ++i) {
            hits += BelievesHit(100);
            falls += Credit::TakeKill(*guest->vehicle, *me);
        }
        Peer::Left(Number(*guest));
    }
    EXPECT_LE(hits, 5);
    EXPECT_LE(falls, 20);
    Comes(8, 30);
    Peer::Entered(Number(*guest));
    EXPECT_TRUE(BelievesHit(80)) << "in the open";
}

TEST_F(OtherPlayers, AreSeenToFireAsOftenAsTheirGunsCan) {
    static int seen = 0;
    Dispatcher::Subscribe(EventId::TankShotMissed, +[](EventId, EventInfo*) { ++seen; });
    const auto miss = [&] { guest->Call("Shoot", {0, Vec3{}, 0}); };
    const double every = 60 / guest->vehicle->limits.rof;       // with all that makes it quicker
    const int heldUp = int(2 * Realtime().longestWay / every);  // shots delayed by both players' connections
    for (int shot = 0; shot < heldUp + 100; ++shot) {
        if (shot > heldUp) Pass(every);
        miss();
    }
    EXPECT_EQ(seen, heldUp + 100);
    for (int i = 0; i < 1000; ++i) miss();
    EXPECT_LT(seen, 2 * heldUp + 150) << "nobody's device has time for all of them";
}

TEST_F(OtherPlayers, MakeNobodyTalkByHitsWithoutDamage) {
    static int told = 0;
    Dispatcher::Subscribe(EventId::TankHealthChanged, +[](EventId, EventInfo*) { ++told; });
    for (const int damage : {0, 0, 80, 0}) guest->Call("Shoot", {Mine(), Vec3{}, damage});
    Pass(10);
    EXPECT_EQ(told, 1);
}

// When a gun pauses for some frames between shots, each shot is a burst.
TEST_F(OtherPlayers, BeginAsManyBurstsAsTheQuickestGunFires) {
    constexpr double perSecond = 27;  // shots of that gun, with the bonus that makes it quicker
    for (int burst = 0; burst < 1000; ++burst) {
        ASSERT_TRUE(Believes(Number(*guest), EventId::StartBurstAimedFire, AimedBurst{Number(*guest)}));
        if (burst > 300) Pass(1 / perSecond);  // the first ones were delayed on the network
    }
}

TEST_F(OtherPlayers, HitOnlyWithWhatTheyHaveAndAsFarAsItReaches) {
    KnowAll();
    EXPECT_TRUE(BelievesHit(100));
    EXPECT_FALSE(BelievesHit(1'000'000));
    EXPECT_FALSE(BelievesHit(50, ShellType::Missile_ATGW)) << "which hasn't been launched";
    EXPECT_FALSE(BelievesHit(50, ShellType::Missile_SACLOS)) << "a tank has none";
    EXPECT_FALSE(BelievesHit(50, ShellType::IRCM));

    const Vec3 place = me->object.Position();
    me->object.Position(place + Vec3{3000, 0, 0});
    EXPECT_FALSE(BelievesHit(50)) << "beyond the gun's range";
    me->object.Position(place);

    // Nobody can shoot into the ground, so only a few hits from there are believed.
    guest->Tell({place, {}});
    Pass(1);
    const Vec3 below = place - Vec3::Up * 25;
    Within(30, [&] { return guest->Tell({below, {}}), false; });
    int hits = 0;
    for (int i = 0; i < 30; ++i) {
        hits += BelievesHit(100);
        Pass(60.0 / plainRateOfFire);
    }
    EXPECT_LE(hits, 9);
}

TEST_F(OtherPlayers, HitWithEachMineOnceWhereItLies) {
    constexpr int mine = 33;
    const auto landmine = GameData::consumableInfos[mine] = Shared<ConsumableInfo>::Make();
    landmine->id = mine;
    landmine->templateName = "Landmine";
    landmine->reloadTime = 1000;
    landmine->maxInBattle = 2;
    landmine->radius = 5;
    landmine->powerModifier = VehicleEffect::ModifierType::Fixed;
    landmine->powerValue = 90;
    int laid = 0, hits = 0;
    for (int i = 0; i < 50; ++i) {
        if (!Shots::TakeItem(Number(*guest), *landmine, Shots::ItemUse::Object)) continue;
        Shots::NoteItem(Number(*guest), *landmine, laid++ ? Over(me, 60) : me->object.Position());
    }
    for (int i = 0; i < 50; ++i) hits += BelievesHit(90, ShellType::Landmine);
    EXPECT_EQ(laid, 2);
    EXPECT_EQ(hits, 1);
}

TEST_F(OtherPlayers, UseNoMoreItemsThanTheyCanBring) {
    const auto uses = [&](int id, bool isSuperWeapon, int pieces) {
        const auto item = GameData::consumableInfos[id] = Shared<ConsumableInfo>::Make();
        item->id = id;
        item->isSuperWeapon = isSuperWeapon;
        item->maxInBattle = pieces;
        item->reloadTime = 1;
        item->effects.resize(3);
        int parts = 0;
        for (int i = 0; i < 60; ++i, Pass(1)) parts += Shots::TakeItem(Number(*guest), *item, Shots::ItemUse::EffectOnOwn);
        return parts;
    };
    constexpr bool superWeapon = true;
    EXPECT_EQ(uses(31, !superWeapon, 5), 3 * 5) << "three effects of each piece";
    EXPECT_EQ(uses(32, !superWeapon, 1), 3);
    EXPECT_EQ(uses(33, !superWeapon, 3), 3 * 3);
    EXPECT_EQ(uses(34, !superWeapon, 3), 0) << "a fourth kind";
    EXPECT_EQ(uses(35, superWeapon, 1), 60) << "it is never used up";
    EXPECT_EQ(uses(36, superWeapon, 1), 0) << "a second super weapon";
}

TEST_F(OtherPlayers, AreHitByMissilesThatCount) {
    Hits::SendDamage(guest->vehicle, 80, Mine(), ShellType::Missile_SACLOS);
    EXPECT_EQ(BattleStatisticsManager::BattleStats()[BattleCounter::Hits_SACLOS], 1);

    guest->vehicle->data->clanName = BattleController::MyVehicle()->data->clanName = "Wolves";
    Hits::SendDamage(guest->vehicle, 80, Mine(), ShellType::Missile_ATGW);
    EXPECT_EQ(BattleStatisticsManager::BattleStats()[BattleCounter::Hits_ATGW], 0) << "on a friend";
}

// ---- Lives

TEST_F(OtherPlayers, WithLittleArmourLeftOutliveAHitThatTheirDeviceRefuses) {
    Publish(50);
    HitGuest(1);
    EXPECT_TRUE(LivesFor(20));
    const int kills = me->statistics->kills;
    HitGuest(12);
    EXPECT_FALSE(LivesFor(20)) << "the player denies the loss of a whole armour";
    EXPECT_EQ(me->statistics->kills, kills + 1);
}

TEST_F(OtherPlayers, AreRepairedOnlyByWhatWasSeen) {
    const auto mends = [&](int times) {
        for (int i = 0; i < times; ++i) Publish(100), Publish(fullArmor);
    };
    Lives::Mend(*guest->vehicle, 2 * (fullArmor - 100));
    mends(2);
    EXPECT_TRUE(LivesFor(20));
    mends(4);
    EXPECT_FALSE(LivesFor(20));
}

// The other player was out of play when this player came, and the call that reports their return is still on its way.
TEST_F(OtherPlayers, ReturnWithFullArmourThoughTheirStateOvertakesTheCall) {
    constexpr int guestNumber = 2, playerId = 100 + guestNumber;  // as Guest has it
    const_cast<Room*>(Realtime().CurrentRoom())->players[playerId].properties = {{KeyForHealth, 0}};
    Comes(guestNumber, 40);
    guest->vehicle->NetView->TakeCall("Respawn", {SpawnPoints::instance->Points[0][0]->Position(), Quat{}, restoreLife}, {Number(*guest)});
    Publish(fullArmor);
    EXPECT_TRUE(LivesFor(20));
    EXPECT_EQ(guest->vehicle->Armor(), fullArmor);
}

TEST_F(OtherPlayers, NeitherHideAtWillNorHitFromThere) {
    const auto vehicle = guest->vehicle;
    const auto say = [&](bool inPlay) {
        NetValue::Array state;
        me->WriteState(state);
        state[0] = vehicle->object.Position();
        state[3] = inPlay;
        vehicle->ReadState(state, Realtime().Time());
    };
    EXPECT_FALSE(Within(20, [&] { return say(false), !vehicle->IsAvailable(); })) << "nothing has destroyed the vehicle";

    // A player who feigns being destroyed is out of play for as long as others.
    Believes(Number(*guest), EventId::TankKilled, Kill{Number(*guest)});
    Dispatcher::Send(EventId::TankKilled, Kill{Number(*guest)});
    EXPECT_FALSE(Within(5, [&] { return say(true), vehicle->IsAvailable(); })) << "the vehicle hasn't respawned";
    EXPECT_FALSE(BelievesHit(50)) << "a gun that hits at once has nothing under way";
    EXPECT_FALSE(Believes(Number(*guest), EventId::TryingTakeItem, BonusRequest{5, Number(*guest)})) << "nor does a wreck collect bonuses";
    EXPECT_TRUE(Believes(Realtime().MasterNumber(), EventId::TryingTakeItem, BonusRequest{5, Number(*guest)}))
        << "the player may have touched it before";

    // Players who do come back may shoot before they are seen, however late that is, but not in one short life after another.
    int hits = 0;
    for (int life = 0; life < 12; ++life, Pass(2.5)) {
        vehicle->NetView->TakeCall("Respawn", {SpawnPoints::instance->Points[0][0]->Position(), Quat{}, restoreLife}, {Number(*guest)});
        EXPECT_FALSE(vehicle->IsAvailable());
        if (life == 0) Pass(30);
        const bool hit = BelievesHit(100);
        if (life == 0) EXPECT_TRUE(hit);
        hits += hit + BelievesHit(100);
        Dispatcher::Send(EventId::TankKilled, Kill{Number(*guest)});
    }
    EXPECT_LE(hits, 8);
}

// Each life begins with the bonuses that can be bought for it.
TEST_F(OtherPlayers, HitNoHarderForDyingAgainAndAgain) {
    KnowAll();
    const Vec3 spawnPoint = SpawnPoints::instance->Points[0][0]->Position(), far = spawnPoint + Vec3{0, 2000, 0};
    const auto drive = [&](Vec3 place, double seconds) {
        for (const double end = Now::time + seconds; Now::time < end; Pass(0.1)) guest->Tell({place, {}});
    };
    drive(far, 80);
    me->object.Position(far + Vec3::Up * 10);
    EXPECT_TRUE(BelievesHit(80));
    for (int life = 0; life < 3; ++life) {
        Dispatcher::Send(EventId::TankKilled, Kill{Number(*guest), Number(*guest)});
        guest->Call("Respawn", {spawnPoint, Quat{}, restoreLife});
        for (const BonusType type : {BonusType::Attack, BonusType::Reload})
            EXPECT_TRUE(Believes(Number(*guest), EventId::TankEffectApply, EventInfo_IE(Number(*guest), Strength::OfNextLife(type))));
        drive(far, 2.6);
        EXPECT_GT(Distance(PlaceOf(*guest->vehicle), far), 1000) << "the player says that the vehicle stands where it was destroyed";
        me->object.Position(spawnPoint + Vec3::Up * 10);
        me->Armor(me->MaxArmor());
        for (int i = 0; i < 10; ++i) guest->Call("Shoot", {Mine(), Vec3{}, 80});  // together they would destroy the player
        if (life == 0) EXPECT_LT(me->Armor(), me->MaxArmor());
        EXPECT_GE(me->Armor(), me->MaxArmor() / 3) << "at once";
    }
}

TEST_F(OtherPlayers, AreStrengthenedByWhatTheyTouchedBeforeThisPlayerCame) {
    using enum VehicleEffect::ParameterType;
    const auto believes = [&](float times, VehicleEffect::ParameterType what = Attack) {
        const VehicleEffect effect(1, what, VehicleEffect::ModifierType::Product, times, 30, Realtime().Time(), BonusType::Attack,
                                   IEIcon::None, 0);
        return Strength::TakeEffect(*guest->vehicle, effect);
    };
    KnowAll();
    EXPECT_FALSE(believes(2.5f)) << "the player has touched nothing";
    Peer::Forget();  // as if this player had just come
    EXPECT_TRUE(believes(2.5f));
    EXPECT_FALSE(believes(25)) << "there is no such bonus";
    EXPECT_FALSE(believes(1, Regeneration)) << "nobody has seen what repairs the vehicle";
}

// ---- Places

TEST_F(OtherPlayers, LeapOnlyToSpawnPoints) {
    const auto vehicle = guest->vehicle;
    const auto wayTo = [&](const auto& point) { return Distance(point->Position(), vehicle->object.Position()); };
    const Vec3 farthest = std::ranges::max(SpawnPoints::instance->Points[0], {}, wayTo)->Position(), beside = farthest + Vec3{8, 0, 0};
    const auto drive = [&](Vec3 place) { Within(0.2, [&] { return guest->Tell({place, {}}), false; }); };
    const auto call = [&](Vec3 place) {
        vehicle->NetView->TakeCall("Respawn", {place, Quat{}, !restoreLife}, {Number(*guest)});
        drive(place);
    };
    drive(beside);
    EXPECT_FALSE(IsWithinReach(*vehicle, beside));
    call(beside);
    EXPECT_FALSE(IsWithinReach(*vehicle, beside)) << "it is no spawn point";
    call(farthest);
    EXPECT_TRUE(IsWithinReach(*vehicle, beside));
}

TEST_F(OtherPlayers, AreWhereTheyReturnThoughAStateOfTheirWreckComesLater) {
    const auto wayTo = [&](const auto& point) { return Distance(point->Position(), guest->vehicle->object.Position()); };
    const Vec3 spawnPoint = std::ranges::max(SpawnPoints::instance->Points[0], {}, wayTo)->Position();
    const Vec3 wreck = guest->vehicle->object.Position();
    const double sentAt = Realtime().Time();
    Within(1, [] { return false; });  // a second passes
    guest->Call("Respawn", {spawnPoint, Quat{}, restoreLife});
    guest->Tell({wreck, {}}, {}, sentAt);
    EXPECT_LT(Distance(PlaceOf(*guest->vehicle), spawnPoint), 1);
    guest->Tell({spawnPoint + Vec3::Right, {}});
    EXPECT_LT(Distance(PlaceOf(*guest->vehicle), spawnPoint + Vec3::Right), 0.1f);
}

// A slow device receives many states in one frame.
TEST_F(OtherPlayers, AreFollowedHoweverManyStatesComeTogether) {
    const Vec3 start = guest->vehicle->object.Position(), goal = start + Vec3{300, 20, 200};
    for (int frame = 0; frame < 50; ++frame) {
        for (int i = 0; i < 100; ++i) guest->Tell({goal, {}});
        Within(0.02, [] { return false; });
    }
    EXPECT_LE(Distance(PlaceOf(*guest->vehicle), goal), Distance(start, goal));
}

// The master's answer comes after the player was destroyed and has returned elsewhere.
TEST_F(OtherPlayers, HaveTouchedWhatLayWhereTheyWereBefore) {
    const Vec3 before = me->object.Position(), after = before + Vec3{1000, 0, 0};
    Within(1, [] { return false; });
    EXPECT_FALSE(IsWithinReach(*me, after));
    me->object.Position(after);
    EXPECT_TRUE(IsWithinReach(*me, before));
    EXPECT_TRUE(IsWithinReach(*me, after));
}

TEST_F(Bots, FightPlayersWhoseVehiclesSuitTheRoom) {
    constexpr int number = 102, noSuperWeapon = 0, modelId = 1;
    const auto model = GameData::vehicleInfos.at(modelId);
    TankData data = *me->data;
    data.playerId = data.profileId = number;
    const auto comes = [&](int group) {
        model->vehicleGroup = group;
        BattleController::Instance->NetView()->TakeCall(
            "VehicleSpawn", {model->TemplateNameBattle(), Over(me, 50), Quat{}, ViewIds::OfPlayer(number, 1), data, noSuperWeapon, modelId},
            {number});
        return Within(1, [&] { return bool(BattleController::Vehicle(number)); });
    };
    ASSERT_EQ(RoomProperties::Here().Level(), Matchmaking::MatchMaker::SANDBOX_MATCHMAKING_GROUP);
    EXPECT_FALSE(comes(3)) << "where there are bots, players' vehicles must suit the room as well";
    EXPECT_TRUE(comes(2)) << "a friend of the beginners, who has won more";
}

// A moment ago, the player was above the bot, and now they are out of its sight.
TEST_F(Bots, AreHitThoughTheHunterIsBehindTheNextCorner) {
    // Bots have the highest numbers.
    const auto bot = [] { return BattleController::allVehicles.rbegin()->second; };
    ASSERT_TRUE(Within(60, [&] { return bot()->IsBot() && bot()->IsAvailable(); }));
    Within(1, [&] { return me->object.Position(Over(bot(), 8)), false; });
    me->object.Position(Over(bot(), -30));
    EXPECT_TRUE(Place::HadLineOfFire(*me, *bot()));
}

// ---- Credit

TEST_F(Bots, AreCreditedToThePlayerNamedByTheNextMaster) {
    const auto bot = [] { return BattleController::allVehicles.rbegin()->second; };
    ASSERT_TRUE(Within(60, [&] { return bot()->IsBot() && bot()->IsAvailable(); }));
    constexpr int other = 5;
    const int number = bot()->data->playerId;
    Credit::Begin(*bot());
    Credit::Hurt(*bot(), *me, 80);
    EXPECT_EQ(Credit::KillerOf(number, other), Mine());
    bot()->Armor(1);  // so it has lost more than this device, the next master, has seen
    Lives::MasterChanged();
    EXPECT_EQ(Credit::KillerOf(number, other), other) << "the last master may have gone before telling of that hit";
}

TEST_F(OtherPlayers, CannotUseUpWhatAnHonestPlayersKillsNeed) {
    Guest liar(2, Over(me, 40)), victim(3, Over(me, 50));
    for (const Guest* one : {&*guest, &liar, &victim}) Peer::Entered(Number(*one));  // as all do when a battle begins
    for (int i = 0; i < 1000; ++i) Tell(liar, Number(*guest), 1'000'000), Tell(liar, Number(*guest), 400);
    Tell(victim, Number(*guest), fullArmor);
    EXPECT_TRUE(Credit::TakeKill(*victim.vehicle, *guest->vehicle));
    EXPECT_TRUE(BelievesHit(80));

    // Nor can they use up the few hits that are believed without a line of fire.
    KnowAll();
    for (const Guest* one : {&liar, &*guest}) Within(25, [&] { return one->Tell({Over(me, -25), {}}), false; });
    for (int i = 0; i < 10; ++i) Shots::TakeHit({Mine(), 80, Number(liar)});
    EXPECT_TRUE(BelievesHit(80));

    // Nor can a master's bots use up what the next master needs for others.
    constexpr Allowance::Pace bots{.atOnce = 10, .perSecond = 1};
    EXPECT_TRUE(Peer::Of(Peer::room).vehicles.Take(bots, 10));
    Lives::MasterChanged();
    EXPECT_TRUE(Peer::Of(Peer::room).vehicles.Take(bots, 10));
}

// A friend could be destroyed again and again without a shot. Some of these kills are believed, then no more.
TEST_F(OtherPlayers, FallOverForNobodyWithoutEnd) {
    KnowAll();
    int earned = 0;
    for (int i = 0; i < 100; ++i) earned += Credit::TakeKill(*guest->vehicle, *me);
    EXPECT_GE(earned, 1);
    EXPECT_LE(earned, 20);

    // Other devices come to the same result, so this one doesn't count the next kill for its own player, either.
    const Log::Record log;
    Dispatcher::Send(EventId::TankKilled, Kill{Number(*guest), Mine()});
    EXPECT_EQ(me->statistics->kills, 0);
    EXPECT_TRUE(log.Has(Log::Level::Info, "doesn't count as the player's: nobody was seen to do"));
}

TEST_F(OtherPlayers, HaveNoMoreKillsThanWereSeen) {
    ScoreCounter::WitnessKill(guest->vehicle, 60);
    BattleController::Instance->OnPlayerPropertiesChanged(Number(*guest), {{KeyForScore, 60}, {KeyForKills, 999}});
    EXPECT_EQ(guest->vehicle->statistics->kills, 1);
}

TEST_F(OtherPlayers, NameThePlayerWhoHasHitThem) {
    const Guest victim(2, Over(me, 40)), victimsFriend(3, Over(me, 50));
    EXPECT_EQ(Credit::KillerOf(Number(victim), Number(victimsFriend)), Number(victimsFriend)) << "nobody has seen how";
    Tell(victim, Number(*guest), 400);
    EXPECT_EQ(Credit::KillerOf(Number(victim), Number(victimsFriend)), Number(*guest));

    constexpr int gone = 77;
    Tell(victim, gone, 80);
    EXPECT_EQ(Credit::KillerOf(Number(victim), gone), gone) << "the last shot was on its way when this player left";

    // The player's shot was on its way when the victim's last life ended.
    HitGuest(1);
    Credit::Begin(*guest->vehicle);
    Tell(*guest, Number(victim), 400);
    Tell(*guest, Mine(), 80);
    EXPECT_EQ(Credit::KillerOf(Number(*guest), Mine()), Mine());
}

// The other player is destroyed again before the master's answer comes.
TEST_F(OtherPlayers, LeaveABonusAtEachWreck) {
    const Vec3 first = me->object.Position() + Vec3::Right * 500, second = first + Vec3::Right * 500;
    for (const Vec3 place : {first, second}) Credit::Leave(*guest->vehicle, place);
    EXPECT_TRUE(Credit::TakeLeavings(Number(*guest), first));
    EXPECT_FALSE(Credit::TakeLeavings(Number(*guest), first));
    EXPECT_TRUE(Credit::TakeLeavings(Number(*guest), second));

    // The master heard of the kill when their device already showed the victim elsewhere.
    Credit::Leave(*guest->vehicle, second);
    EXPECT_FALSE(Credit::TakeLeavings(Number(*guest), second + Vec3::Right * 500));
    EXPECT_TRUE(Credit::TakeLeavings(Number(*guest), guest->vehicle->object.Position()));
}
