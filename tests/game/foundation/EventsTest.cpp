#include <gtest/gtest.h>

#include <climits>

#include "engine/device/Log.h"
#include "engine/objects/Frame.h"
#include "engine/objects/SceneObject.h"
#include "game/battle/course/BattleEvents.h"
#include "game/battle/course/TankData.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/foundation/events/EventInfo_U.h"
#include "game/link/profile/HangarEvents.h"
#include "game/peers/Gate.h"
#include "game/vehicles/consumables/EventInfo_IE.h"

namespace {
constexpr EventId something = EventId::PlayerLevelChanged;

struct Listener : Component {
    std::string heard;
    std::function<void(EventInfo&)> then;

    void First(EventId, EventInfo*) { heard += "first "; }
    void Second(EventId, EventInfo*) { heard += "second "; }
    void Third() { heard += "third "; }
    void Victim(const Kill& kill) { heard += "victim " + std::to_string(kill.victimId) + " "; }
    void Act(EventId, EventInfo* info) {
        heard += "act ";
        then(*info);
    }
    std::string Heard() { return std::exchange(heard, ""); }
};

struct Events : testing::Test {
    Ref<Listener> listener = SceneObject::Create("Listener")->Add<Listener>();
    Log::Record log;
    ~Events() override { Frame::DestroyEverything(); }
};

Bytes BytesOf(const EventInfo& info) {
    Bytes bytes;
    ByteWriter to(bytes);
    info.Serialize(to);
    return bytes;
}
}

TEST_F(Events, ReachHandlersByPriorityAndThenInTheirOrder) {
    Dispatcher::Subscribe(something, listener, &Listener::Second, 3);
    Dispatcher::Subscribe(something, listener, &Listener::First, 0);
    Dispatcher::Subscribe(something, listener, &Listener::Third, 4);
    Dispatcher::Subscribe(something, listener, &Listener::Third, 3);
    Dispatcher::Subscribe(something, listener, &Listener::First, 5);
    Dispatcher::Subscribe(something, listener, &Listener::First, -1);
    for (const char* priority : {"(5)", "(-1)"})
        EXPECT_TRUE(log.Has(Log::Level::Error, std::string("incorrect subscribe priority ") + priority));
    Dispatcher::Send(something);
    EXPECT_EQ(listener->Heard(), "first second third third ");

    // Removes one handler of each priority.
    Dispatcher::Unsubscribe(something, listener, &Listener::Third);
    Dispatcher::Unsubscribe(EventId::ShellHit, listener, &Listener::Third);  // to which it never subscribed
    Dispatcher::Send(something);
    EXPECT_EQ(listener->Heard(), "first second ");
}

TEST_F(Events, HandlersMayCancelFailUnsubscribeAndDie) {
    Dispatcher::Subscribe(something, listener, &Listener::Act);
    Dispatcher::Subscribe(something, listener, &Listener::Second);
    Dispatcher::Subscribe(something, listener, &Listener::Third, 4);

    listener->then = [](EventInfo&) { throw std::runtime_error("no such page"); };
    Dispatcher::Send(something);
    EXPECT_EQ(listener->Heard(), "act second third ");
    EXPECT_TRUE(log.Has(Log::Level::Error, "Dispatcher event exception (PlayerLevelChanged).\nno such page"));

    // In spite of its name, CancelForNextPriority also stops the later ones of the same priority.
    EventInfo_SimpleEvent info;
    listener->then = [](EventInfo& one) { one.CancelForNextPriority(); };
    Dispatcher::Send(something, info);
    EXPECT_EQ(listener->Heard(), "act ");
    EXPECT_TRUE(info.Cancelled());

    // The list closes the gap, so the next handler misses this event.
    listener->then = [&](EventInfo&) { Dispatcher::Unsubscribe(something, listener, &Listener::Act); };
    Dispatcher::Send(something);
    EXPECT_EQ(listener->Heard(), "act third ");

    // A handler may send another event.
    listener->then = [&](EventInfo&) { Dispatcher::Send(something); };
    Dispatcher::Subscribe(EventId::TimerTick, listener, &Listener::Act);
    Dispatcher::Subscribe(EventId::TimerTick, listener, &Listener::First);
    Dispatcher::Send(EventId::TimerTick, EventInfo_I());
    EXPECT_EQ(listener->Heard(), "act second third first ");

    const auto other = SceneObject::Create("Other")->Add<Listener>();
    Dispatcher::Subscribe(something, other, &Listener::First);
    other->Destroy();
    StepFrame();
    Dispatcher::Send(something);
    EXPECT_EQ(listener->Heard(), "second third ");
}

// A handler's parameter says which payload it takes.
TEST_F(Events, ReachHandlersAsWhatTheyTell) {
    using enum EventId;
    static std::string said;
    const auto say = +[](const std::string& text) { said += text + " "; };
    Dispatcher::Subscribe(TankKilled, listener, &Listener::Victim);
    Dispatcher::Subscribe(VipStatusUpdated, &*listener, [&](bool isVip) { listener->heard += isVip ? "VIP " : "no VIP "; });
    Dispatcher::Subscribe(VoiceRequired, &*listener, [&](BonusType type) { listener->heard += ToString(type) + std::string(" "); });
    Dispatcher::Subscribe(TryingTakeItem, &*listener, [&](const EventInfo_II& two) { listener->heard += std::to_string(two.int2); });
    Dispatcher::Subscribe(ShowNextPage, say);
    Dispatcher::Send(TankKilled, Kill{.victimId = 7});
    Dispatcher::Send(VipStatusUpdated, EventInfo_B(true));
    Dispatcher::Send(VoiceRequired, EventInfo_I(BonusType::Silver));
    Dispatcher::Send(TryingTakeItem, EventInfo_II(1, 2));
    Dispatcher::Send(ShowNextPage, EventInfo_S("here"));
    EXPECT_EQ(listener->Heard(), "victim 7 VIP Silver 2");
    EXPECT_EQ(std::exchange(said, ""), "here ");

    Dispatcher::Unsubscribe(TankKilled, listener, &Listener::Victim);
    Dispatcher::Unsubscribe(ShowNextPage, say);
    Dispatcher::Send(TankKilled, Kill{.victimId = 7});
    Dispatcher::Send(ShowNextPage, EventInfo_S("gone"));
    EXPECT_EQ(listener->Heard() + said, "");
}

TEST(EventBytes, AreThoseThatAllVersionsShare) {
    EXPECT_EQ(BytesOf(EventInfo_SimpleEvent()), Bytes());
    EXPECT_EQ(BytesOf(EventInfo_I(1)), (Bytes{1, 0, 0, 0}));  // some are little-endian, others big-endian
    EXPECT_EQ(BytesOf(EventInfo_II(1, 2)), (Bytes{0, 0, 0, 1, 0, 0, 0, 2}));
    EXPECT_EQ(BytesOf(EventInfo_IB(5, true)), (Bytes{0, 0, 0, 5, 0, 0, 0, 1}));
    EXPECT_EQ(BytesOf(EventInfo_IIB(1, 2, true)), (Bytes{0, 0, 0, 1, 0, 0, 0, 2, 1}));
    EXPECT_EQ(BytesOf(EventInfo_S("abc")), (Bytes{3, 0, 0, 0, 'a', 'b', 'c'}));
    EXPECT_EQ(BytesOf(EventInfo_IIV(1, 2, {3, 4, 5})).size(), 20u);
    EXPECT_EQ(BytesOf(EventInfo_IIIV()).size(), 24u);
    EXPECT_EQ(BytesOf(EventInfo_IIIIV()).size(), 28u);
    EXPECT_EQ(BytesOf(EventInfo_BIIII(true, 1)).size(), 20u);
    EXPECT_EQ(BytesOf(EventInfo_IE()).size(), 31u);

    const Dispatcher::NetEventAdapter tick{EventId::TimerTick, std::make_shared<EventInfo_I>(7)};
    EXPECT_EQ(Dispatcher::NetEventAdapter::Serialize(tick), (Bytes{0x75, 0, 0, 0, 7, 0, 0, 0}));
}

TEST(EventBytes, HoldTheFieldsOfARecordInTheOrderThatAllVersionsShare) {
    constexpr auto shell = GunShellInfo::ShellType::Missile_SACLOS;
    constexpr Vec3 point{1, 2, 3};
    const std::string place = " 0000803f 00000040 00004040";
    const std::pair<Bytes, std::string> records[] = {
        {BytesOf(AboutPlayer{7}), "07000000"},
        {BytesOf(BurstFire{.playerId = 7, .shellType = shell}), "00000007 00000002"},
        {BytesOf(PlayerAction{.playerId = 7, .id = 8}), "00000007 00000008"},
        {BytesOf(BonusRequest{.bonusId = 7, .playerId = 8}), "00000007 00000008"},
        {BytesOf(HelicopterKill{.victimId = 7, .attackerId = 8, .place = point}), "07000000 08000000" + place},
        {BytesOf(Kill{.victimId = 7, .attackerId = 8, .shellType = shell}), "00000007 00000008 00000002"},
        {BytesOf(AimedBurst{.playerId = 7, .shellType = shell, .targetId = 8}), "00000007 00000002 00000008"},
        {BytesOf(TakenItem{.type = BonusType::Silver, .amount = 7, .takerId = 8}), "00000002 00000007 00000008"},
        {BytesOf(SecondaryShot{.playerId = 7, .shellType = shell, .targetId = 8, .point = point}), "07000000 02000000 08000000" + place},
        {BytesOf(ChatCall{.playerId = 7, .id = 8}), "0a 0200 04 07000000 04 08000000"},
        {BytesOf(AppliedDamage{.victimId = 7, .damage = 8, .attackerId = 9, .shellType = shell, .point = point}),
         "0a 0500 04 07000000 04 08000000 04 09000000 04 02000000 08" + place},
    };
    for (auto [bytes, expected] : records) {
        std::erase(expected, ' ');
        Bytes shared;
        for (size_t i = 0; i < expected.size(); i += 2) shared.push_back(uint8_t(std::stoi(expected.substr(i, 2), nullptr, 16)));
        EXPECT_EQ(bytes, shared) << expected;
    }
}

// An event's id says which class its bytes are, with a hundred ids for each class. Cut or random bytes from other players do no harm.
TEST(EventBytes, OfAnyNumberAndLengthAreReadOrRefused) {
    Log::Record log;
    constexpr int firstUnknown = 1800;
    Bytes wild(80);
    for (size_t i = 0; i < wild.size(); ++i) wild[i] = uint8_t(i * 37 + 200);
    for (int id = -5; id < firstUnknown + 100; id += 5) {
        Bytes bytes;
        ByteWriter(bytes).Int32(id);
        bytes.insert(bytes.end(), wild.begin(), wild.end());
        for (size_t length = 0; length <= bytes.size(); ++length) {
            try {
                const auto event = Dispatcher::NetEventAdapter::Deserialize(ByteView(bytes).first(length));
                EXPECT_EQ(event.has_value(), id < firstUnknown) << id;
                if (event) Gate::MaySend(3, event->eventId, *event->eventInfo);
            } catch (const BadBytes&) {
            }
        }
    }
    EXPECT_TRUE(log.Has(Log::Level::Error, "Dispatcher: unknown event id (18"));

    // The first hundred ids belong to one of two classes.
    ByteReader one(wild);
    EXPECT_TRUE(EventInfo::CommonDeserialize(5, one)->As<EventInfo_I>());
    EXPECT_TRUE(EventInfo::CommonDeserialize(50, one)->As<EventInfo_SimpleEvent>());
}

// In a room of one, player 1 is the master.
TEST(EventSenders, SpeakOnlyForThemselves) {
    Realtime().OfflineMode(true);
    Realtime().CreateRoom({});
    Realtime().Update();
    ASSERT_EQ(Realtime().MasterNumber(), 1);
    const int master = 1, player = 2, other = 3, bot = 901;
    TankData tank;
    tank.playerId = player;

    const auto may = [](int sender, EventId id, EventInfo&& info) { return Gate::MaySend(sender, id, info); };
    struct {
        EventId id;
        std::shared_ptr<EventInfo> info;
    } const ownWords[] = {
        {EventId::TankOutOfTime, std::make_shared<EventInfo_I>(player)},
        {EventId::StopBurstFire, std::make_shared<EventInfo_II>(BurstFire{player})},
        {EventId::StartBurstAimedFire, std::make_shared<EventInfo_III>(AimedBurst{.playerId = player, .targetId = other})},
        {EventId::SecondaryWeaponUsed, std::make_shared<EventInfo_IIIV>(SecondaryShot{player})},
        {EventId::HelicopterKilled, std::make_shared<EventInfo_IIV>(HelicopterKill{player, other})},
        {EventId::TankKilled, std::make_shared<EventInfo_III>(Kill{player, other})},
        {EventId::TankEffectApply, std::make_shared<EventInfo_IE>(player, VehicleEffect())},
        {EventId::TankEffectCancelled, std::make_shared<EventInfo_II>(PlayerAction{player, 1})},
        {EventId::BattleChatCommand, std::make_shared<EventInfo_U>(ChatCall{player, 4})},
        {EventId::FirstRequestToMaster, std::make_shared<EventInfo_U>(NetValue::Array{tank})},
    };
    for (auto& [id, info] : ownWords) {
        EXPECT_TRUE(Gate::MaySend(player, id, *info)) << ToString(id);
        EXPECT_FALSE(Gate::MaySend(other, id, *info)) << ToString(id);
        EXPECT_FALSE(Gate::MaySend(master, id, *info)) << ToString(id);
    }

    EXPECT_TRUE(may(master, EventId::TankKilled, Kill{bot, player}));
    EXPECT_FALSE(may(player, EventId::TankKilled, Kill{bot, player}));
    EXPECT_TRUE(may(master, EventId::ItemTaken, TakenItem{BonusType::Experience, 5, player}));
    EXPECT_FALSE(may(player, EventId::ItemTaken, TakenItem{BonusType::Experience, 5, player}));
    EXPECT_FALSE(may(master, EventId::ItemTaken, TakenItem{BonusType::Experience, -5, player}));
    const VehicleEffect overflowing(1, {}, {}, 1, 1, 0, BonusType::Consumable, {}, /*consumableId=*/INT_MAX);
    EXPECT_FALSE(may(player, EventId::TankEffectApply, EventInfo_IE(player, overflowing)));
    EXPECT_TRUE(may(master, EventId::TryingTakeItem, BonusRequest{7, player}));
    EXPECT_FALSE(may(other, EventId::TryingTakeItem, BonusRequest{7, player}));

    // Hits go to everybody. If they could go to one victim at a time, a single shot could hit every enemy.
    EXPECT_FALSE(may(player, EventId::TankTakesDamage, TakenHit{other, 50, player}));

    // Nobody can open pages or pay in another player's game.
    EXPECT_FALSE(may(master, EventId::ShowNextPage, EventInfo_S("Bank")));
    EXPECT_FALSE(may(master, EventId::ProfileMoneyChange, Money{1, 1}));
    EXPECT_FALSE(may(master, EventId::OnExitToHangar, EventInfo_SimpleEvent()));
}
