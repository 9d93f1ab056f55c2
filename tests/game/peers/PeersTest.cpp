#include <gtest/gtest.h>

#include "game/battle/connection/NetEventSenders.h"
#include "game/foundation/events/EventInfo_U.h"
#include "game/vehicles/base/LineOfFire.h"
#include "game/vehicles/base/Wounds.h"
#include "game/vehicles/shells/Hits.h"
#include "tests/game/battle/Guest.h"

// What this device believes of other players' vehicles.
namespace {
struct Peers : testing::Test, BattleScene {
    void Begin(bool withBots = false) {
        GameData::isBotsEnabled = withBots;
        GameData::respawnTime = 1e6;
        Realtime().OfflineMode(true);
        Load();
        ASSERT_TRUE(Within(60, [] { return BattleController::PlayerInBattle(); }));
    }
    ~Peers() override {
        Realtime().OfflineMode(false);
        Frame::DestroyEverything();
    }

    static int Number(const Guest& guest) { return guest.vehicle->data->playerId; }
    static void Publish(const Guest& guest, int armor) {
        BattleController::Instance->OnPlayerPropertiesChanged(Number(guest), {{"hl", armor}});
    }
    // A hit of which the victim tells, or which the attacker tells the victim.
    static bool IsBelieved(EventId id, int sender, NetValue::Array hit) {
        EventInfo_U info(std::move(hit));
        return MayComeFrom(sender, id, info) && IsWithinMeans({sender, Realtime().Time()}, id, info);
    }
    static void TellsOfHit(const Guest& victim, int attacker, int damage) {
        IsBelieved(EventId::TankDamageApplied, Number(victim), {Number(victim), damage, attacker, 0, Vec3{}});
    }
};
}

TEST_F(Peers, WhoHasLittleArmourLeftOutlivesAHitThatHisDeviceRefuses) {
    Begin();
    const Guest guest(1, {0, 50, 0});
    const auto me = BattleController::MyPlayerId();
    const auto livesFor = [&](double seconds) {
        return !Within(seconds, [&] { return guest.Tell({{0, 50, 0}, {}}), !guest.vehicle->IsAvailable(); });
    };
    ASSERT_TRUE(Within(5, [&] { return guest.Tell({{0, 50, 0}, {}}), guest.vehicle->IsAvailable(); }));
    Publish(guest, 50);
    Hits::SendDamage(guest.vehicle, 80, me, GunShellInfo::ShellType::Usual);
    EXPECT_TRUE(livesFor(12));
    for (int i = 0; i < 10; ++i) Hits::SendDamage(guest.vehicle, 80, me, GunShellInfo::ShellType::Usual);
    EXPECT_FALSE(livesFor(12)) << "he denies a whole armour";
}

TEST_F(Peers, WhoReturnsIsWholeThoughHisStateOvertakesTheCall) {
    Begin();
    const Guest guest(1, {0, 50, 0});
    Publish(guest, 0);  // he was out of play when this player came
    ASSERT_TRUE(Within(5, [&] { return guest.Tell({{0, 50, 0}, {}}), guest.vehicle->IsAvailable(); }));
    Publish(guest, 480);
    EXPECT_EQ(guest.vehicle->Armor(), 480);
}

TEST_F(Peers, NobodyUsesUpWhatAnHonestPlayersHitsNeed) {
    Begin();
    const Guest honest(1, {0, 50, 0}), liar(2, {0, 60, 0}), victim(3, {0, 70, 0});
    for (int i = 0; i < 1000; ++i) TellsOfHit(liar, Number(honest), 1'000'000);
    TellsOfHit(victim, Number(honest), 480);
    EXPECT_TRUE(Wounds::IsEarned(*victim.vehicle, *honest.vehicle));
}

// Bots have frames of their own.
TEST_F(Peers, AShotAtABotCountsThoughTheHunterIsBehindTheNextCorner) {
    Begin(true);
    const auto me = BattleController::MyVehicle();
    const auto bot = [] { return BattleController::allVehicles.rbegin()->second; };
    ASSERT_TRUE(Within(60, [&] { return bot()->IsBot() && bot()->IsAvailable(); }));
    const auto isOpen = [&] { return LineOfFire::WasOpen(*me, *bot(), Now::realTime - 3); };
    for (const double end = Now::time + 1; Now::time < end; BattleFrame()) me->object.Position(bot()->object.Position() + Vec3::Up * 8);
    me->object.Position(bot()->object.Position() - Vec3::Up * 30);
    EXPECT_TRUE(isOpen());
}
