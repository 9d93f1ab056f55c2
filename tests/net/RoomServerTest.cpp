#include "engine/net/ViewId.h"
#include "tests/net/ServerFixture.h"

namespace {
constexpr int partOfScene = 1;  // an object on which anybody may call

void Call(ByteWriter& to, int view, const std::string& argument = "", bool buffered = false) {
    to.Double(0);  // the time
    to.Int32(view);
    to.Text("Shoot");
    to.Bool(buffered);
    NetValue(NetValue::Array{argument}).Write(to);
}

void Raise(ByteWriter& to, Caching caching, const NetValue& content) {
    to.Double(0);  // the time
    to.Byte(2);    // an event of the game's
    to.Byte(uint8_t(Receivers::All));
    to.Byte(uint8_t(caching));
    to.Byte(0);  // names no receivers
    content.Write(to);
}

// The lobby lists "mp" of the tests' rooms, and all their players may write "stake". "lv", "again" and "back" mean something to
// the server itself.
void Properties(ByteWriter& to, const std::string& key, const std::string& value) {
    NetValue(NetValue::Table{{key, value}}).Write(to);
}

void State(ByteWriter& to, int view, double time) {
    to.Int32(view);
    to.Double(time);
    to.Block(NetValue(NetValue::Array{1}).ToBytes());
}
}

TEST(RoomServer, EverybodySpeaksForThemselvesAndOnlyTheMasterForTheRoom) {
    constexpr int master = 0, other = 1, witness = 2;  // players 1, 2 and 3
    const int mastersOwn = ViewIds::OfPlayer(1, 1), rooms = ViewIds::OfRoom(1, 1);
    struct Case {
        const char* what;
        ToServer type;
        std::function<void(ByteWriter&)> write;
        ToClient result;  // what the witness hears when it is allowed
        enum { Nobody, Master, All } may;
    };
    const Case cases[] = {
        {"a call on another's object", ToServer::Call, [&](auto& to) { Call(to, mastersOwn); }, ToClient::Called, Case::Master},
        {"a call on the room's object", ToServer::Call, [&](auto& to) { Call(to, rooms); }, ToClient::Called, Case::Master},
        {"a call on a part of the scene", ToServer::Call, [&](auto& to) { Call(to, partOfScene, "", /*buffered=*/true); }, ToClient::Called,
         Case::All},
        {"another's object destroyed", ToServer::DestroyView, [&](auto& to) { to.Int32(mastersOwn); }, ToClient::ViewDestroyed,
         Case::Master},
        {"the room's object destroyed", ToServer::DestroyView, [&](auto& to) { to.Int32(rooms); }, ToClient::ViewDestroyed, Case::Master},
        {"a part of the scene destroyed", ToServer::DestroyView, [&](auto& to) { to.Int32(partOfScene); }, ToClient::ViewDestroyed,
         Case::Nobody},
        {"an event kept for the room", ToServer::Raise, [&](auto& to) { Raise(to, Caching::AddForRoom, NetValue::Table{}); },
         ToClient::Raised, Case::Master},
        {"an event kept as one's own", ToServer::Raise, [&](auto& to) { Raise(to, Caching::AddAsSender, NetValue::Table{}); },
         ToClient::Raised, Case::All},
        {"the room closed", ToServer::SetRoomAccess, [&](auto& to) { to.Bool(false), to.Bool(false); }, ToClient::RoomAccess, Case::Master},
        {"another's state", ToServer::States, [&](auto& to) { State(to, mastersOwn, 1); }, ToClient::States, Case::Master},
        {"a state from the future", ToServer::States, [&](auto& to) { State(to, ViewIds::OfPlayer(2, 1), 1e9); }, ToClient::States,
         Case::Nobody},
        {"a property of the room", ToServer::SetRoomProperties, [&](auto& to) { Properties(to, "bs", "x"); }, ToClient::RoomProperties,
         Case::Master},
        {"the level by which it is chosen", ToServer::SetRoomProperties, [&](auto& to) { Properties(to, "lv", "x"); },
         ToClient::RoomProperties, Case::Nobody},
        {"one that is open to all", ToServer::SetRoomProperties, [&](auto& to) { Properties(to, "stake", "x"); }, ToClient::RoomProperties,
         Case::All},
        {"the same with much in it", ToServer::SetRoomProperties, [&](auto& to) { Properties(to, "stake", std::string(300, 'x')); },
         ToClient::RoomProperties, Case::Master},
        {"another player put out", ToServer::PutOut, [&](auto& to) { to.UInt16(3); }, ToClient::PutOut, Case::Nobody},
    };
    for (const Case& one : cases) {
        SCOPED_TRACE(one.what);
        for (const int sender : {other, master}) {
            ServerWithoutNetwork net;
            const std::string room = net.Create(master);
            net.Join(other, room);
            net.Join(witness, room);
            Request request(one.type);
            one.write(request.to);
            net.Say(sender, request);
            net.server.Tick(net.now += 0.1);
            EXPECT_EQ(net.Heard(witness, one.result), one.may == Case::All || (one.may == Case::Master && sender == master));
            EXPECT_TRUE(net.dropped.empty());
        }
    }
}

// Otherwise a master could end anybody's battle at any moment.
TEST(RoomServer, AMasterPutsOutOnlySilentPlayers) {
    struct Case {
        const char* who;
        double lastActed, now;  // seconds since the player came
        bool goes;
    };
    for (const auto& [who, lastActed, now, goes] : {Case{"a newcomer whose battle still loads", 1, 50, false},
                                                    {"a player who has played for long", 300, 301, false},
                                                    {"a player whose game has stood still", 300, 340, true}}) {
        ServerWithoutNetwork net;
        const std::string room = net.Create(0);
        net.Join(1, room);
        const double came = net.now;
        Request state(ToServer::States), out(ToServer::PutOut);
        State(state.to, ViewIds::OfPlayer(2, 1), came + lastActed);
        out.to.UInt16(2);
        while (net.now < came + now) {
            net.server.Tick(net.now += 0.5);
            Request ping(ToServer::Ping);
            ping.to.Double(0);
            for (int peer : {0, 1}) net.Say(peer, ping);
            if (net.now == came + lastActed) net.Say(1, state);
        }
        net.Say(0, out);
        EXPECT_EQ(net.Heard(1, ToClient::PutOut), goes) << who;
        net.Join(1, room);
        EXPECT_EQ(net.Heard(1, ToClient::JoinFailed), goes) << who;
    }
}

TEST(RoomServer, PlayersWhoHaveLostTheirRoomMeetAgainInOneOfItsName) {
    // 1. This is what players know of a room that goes with its server.
    std::string name, key;
    {
        ServerWithoutNetwork before;
        name = before.Create(0);
        key = before.PropertiesOfRoom(0).at("again").As<std::string>();
    }

    // 2. A stranger knows the room's name from the lobby, and is first.
    ServerWithoutNetwork net;
    EXPECT_NE(net.Create(3, {{"again", name}}), name);
    EXPECT_EQ(net.Create(0, {{"again", key}}), name);
    // The first player's game is silent, so no stranger would be sent there. Players with the key still are.
    net.server.Tick(net.now += 2);
    EXPECT_EQ(net.Create(1, {{"again", key}}), name);
    EXPECT_EQ(net.Heard(0, ToClient::PlayerJoined), 1);
    EXPECT_EQ(net.PropertiesOfRoom(1).at("again").As<std::string>(), key);
    EXPECT_EQ(net.Create(2, {{"again", 5}}).size(), name.size()) << "what is no key makes a new room";
}

TEST(RoomServer, NobodyCreatesALostRoomAgainForThemselvesAlone) {
    ServerWithoutNetwork before, net;
    before.Create(0);
    const std::string key = before.PropertiesOfRoom(0).at("again").As<std::string>();
    const std::string room = net.Create(0, {{"again", key}}, {.open = false, .places = 1});
    for (const int peer : {1, 2, 3}) EXPECT_EQ(net.Create(peer, {{"again", key}}), room);
    EXPECT_EQ(net.Create(4, {{"again", key}}), "") << "it has as many places as before";
}

TEST(RoomServer, ThePlayerWhoCreatesARoomFirstHearsOfTheEarlierOnes) {
    constexpr int create = 1;  // its place among the good requests
    ServerWithoutNetwork net;
    for (int peer : {0, 1, 2}) net.Enter(peer);
    for (int peer : {0, 1, 2}) net.Say(peer, GoodRequests(/*room=*/"")[create]);
    RealtimeClient last;
    for (const Bytes& message : net.sent[2])
        if (message[0] == uint8_t(ToClient::Rooms)) last.Receive(message, /*reliable=*/true);
    EXPECT_EQ(last.RoomList().size(), 2u);
    EXPECT_EQ(net.sent[2].back()[0], uint8_t(ToClient::Joined)) << "and then of the player's own";
}

TEST(RoomServer, KeepsAPlaceForAsLongAsItsGamesRulesSay) {
    constexpr int places = 4, newcomer = places, liar = 5, returning = 6;  // the first four fill the room
    for (const auto& [rule, isKept] : {std::pair(NetValue(300.0), true), {NetValue(30.0), false}, {NetValue("for ever"), false}}) {
        ServerWithoutNetwork net;
        const std::string room = net.Create(0, {{"back", rule}});
        for (int peer = 1; peer < places; ++peer) net.Join(peer, room);
        const auto wait = [&](double seconds, int talking) {
            for (const double end = net.now + seconds; net.now < end; net.server.Tick(net.now += 0.5))
                for (int peer = 0; peer < talking; ++peer) {
                    Request ping(ToServer::Ping);
                    ping.to.Double(0);
                    net.Say(peer, ping);
                }
        };
        wait(200, places);  // a place is kept for no longer than its player had it
        wait(100, places - 1);
        net.Join(newcomer, room);
        EXPECT_EQ(net.Heard(newcomer, ToClient::Joined), !isKept);
        net.Join(liar, room, /*lost=*/1);
        EXPECT_EQ(net.Heard(liar, ToClient::Joined), 0) << "that one is still there";
        net.Join(returning, room, /*lost=*/places - 1);
        EXPECT_EQ(net.Heard(returning, ToClient::Joined), isKept) << "whose game has crashed";
    }
}

TEST(RoomServer, APlaceIsFreeAtOnceWhenItsPlayerLeavesOnPurpose) {
    constexpr int visitors = 10, newcomer = visitors;  // the room has 4 places, so it is full
    ServerWithoutNetwork net(visitors + 1);
    const std::string room = net.Create(0);
    for (int peer = 1; peer < visitors; ++peer) net.Join(peer, room);
    net.server.Tick(net.now += 2);
    Request ping(ToServer::Ping);
    ping.to.Double(net.now);
    net.Say(1, ping);  // a player who lost the connection would have been silent for a moment
    net.server.Closed(1);
    net.Join(newcomer, room);
    EXPECT_EQ(net.Heard(newcomer, ToClient::Joined), 1);
}

TEST(RoomServer, APlayerWithASlowConnectionGetsFewerStatesUntilTheEventsHaveCome) {
    ServerWithoutNetwork net;
    const std::string room = net.Create(0);
    net.Join(1, room);
    net.Join(2, room);
    const auto heard = [&](size_t waiting) {  // of nine states, while so many bytes are on their way to the player
        const int before = net.Heard(1, ToClient::States);
        net.waiting[1] = waiting;
        for (int i = 0; i < 9; ++i) {
            Request states(ToServer::States);
            State(states.to, ViewIds::OfPlayer(1, 1), net.now);
            net.Say(0, states);
            net.server.Tick(net.now += 0.1);
        }
        return net.Heard(1, ToClient::States) - before;
    };
    EXPECT_EQ(heard(5000), 3);
    EXPECT_EQ(heard(200'000), 1);
    EXPECT_EQ(heard(3000), 9);
    EXPECT_EQ(net.Heard(2, ToClient::States), 27);
}

TEST(RoomServer, NobodyFillsItsMemoryOrFloodsTheOthers) {
    // 1. A player may leave only so much behind for those who come later. The room's own things still fit.
    ServerWithoutNetwork net;
    const std::string room = net.Create(0);
    net.Join(1, room);
    for (int i = 0; i < 200; ++i) {
        Request call(ToServer::Call);
        Call(call.to, partOfScene, std::string(1000, 'x'), /*buffered=*/true);
        net.Say(1, call);
        net.server.Tick(net.now += 0.01);
    }
    Request event(ToServer::Raise);
    Raise(event.to, Caching::AddForRoom, NetValue::Table{{"id", 5}});
    net.Say(0, event);
    net.Join(2, room);
    EXPECT_LT(net.Heard(2, ToClient::Called), 20);
    EXPECT_GT(net.Heard(2, ToClient::Called), 5);
    EXPECT_EQ(net.Heard(2, ToClient::Raised), 1);

    // 2. Properties that would make the room's too large are refused as a whole: here the second and the third.
    for (int i = 0; i < 3; ++i) {
        Request properties(ToServer::SetRoomProperties);
        NetValue(NetValue::Table{{"big " + std::to_string(i), std::string(10'000, 'x')}}).Write(properties.to);
        net.Say(0, properties);
    }
    EXPECT_EQ(net.Heard(1, ToClient::RoomProperties), 1);

    // 3. A client that sends too much is dropped, and so is one that doesn't take what it is sent.
    for (int i = 0; i < 10'000 && net.dropped.empty(); ++i) {
        Request ping(ToServer::Ping);
        ping.to.Double(i);
        net.Say(1, ping);
    }
    EXPECT_EQ(net.dropped, std::set{1});
    EXPECT_EQ(net.Heard(0, ToClient::PlayerLeft), 1);
    net.waiting[0] = 10 << 20;
    net.Say(0, event);
    net.server.Tick(net.now += 0.3);
    EXPECT_TRUE(net.dropped.contains(0));
}

// Here, a hostile player, or one machine with many connections, tries something against the others.
namespace {
struct OnlyTheAttackerPaysFor : testing::Test {
    static constexpr int honest = 0, attacker = 10, places = 200;  // all from 10 on have the attacker's address
    static constexpr uint32_t attackersAddress = 1;
    ServerWithoutNetwork net{places};
    std::string room;  // the honest player's

    OnlyTheAttackerPaysFor() {
        for (int peer = attacker; peer < places; ++peer) net.hosts[peer] = attackersAddress;
        room = net.Create(honest);
    }
    void TearDown() override { EXPECT_FALSE(net.dropped.contains(honest)); }

    void Shoot(int peer, size_t size = 0) {
        Request call(ToServer::Call);
        Call(call.to, partOfScene, std::string(size, 'x'));
        net.Say(peer, call);
    }
    void Ping(int peer) {
        Request ping(ToServer::Ping);
        ping.to.Double(0);
        net.Say(peer, ping);
    }
    void ChangeRoom(int peer, const std::string& value) {
        Request change(ToServer::SetRoomProperties);
        Properties(change.to, "mp", value);
        net.Say(peer, change);
    }
    void EnterRoomsOfFour(int peers) {
        std::string shared;
        for (int i = 0; i < peers; ++i)
            if (i % 4 == 0)
                shared = net.Create(attacker + i);
            else
                net.Join(attacker + i, shared);
    }
};
}

TEST_F(OnlyTheAttackerPaysFor, ARoomWhoseEntryFillsTheLobbysList) {
    net.Create(attacker, {{"mp", std::string(30'000, 'x')}});
    EXPECT_TRUE(net.dropped.contains(attacker));
}

TEST_F(OnlyTheAttackerPaysFor, AnEntryThatGrowsLater) {
    net.Create(attacker);
    ChangeRoom(attacker, std::string(10'000, 'x'));
    net.Enter(1);
    EXPECT_LT(net.sent[1].back().size(), 1000u);
}

TEST_F(OnlyTheAttackerPaysFor, AListOfHundredsOfRooms) {
    for (int i = 0; i < 150; ++i) net.Create(attacker + i, {{"mp", std::string(200, 'x')}});
    net.Enter(1);
    EXPECT_LT(net.sent[1].back().size(), 20'000u);
}

TEST_F(OnlyTheAttackerPaysFor, RoomsThatChangeWhileAVisitorStillHearsOfThem) {
    net.Enter(1);
    net.waiting[1] = 100'000;
    for (int i = 0; i < 8; ++i) net.Create(attacker + i), net.server.Tick(net.now += 0.3);
    EXPECT_EQ(net.Heard(1, ToClient::Rooms), 1);
}

TEST_F(OnlyTheAttackerPaysFor, AllPlacesTaken) {
    for (int i = attacker; i < attacker + 2 * places; ++i) net.Enter(attacker + i % (places - attacker));
    for (int i = 1; i < attacker; ++i) net.Enter(i);
    EXPECT_EQ(net.Heard(9, ToClient::Rooms), 1);
    EXPECT_FALSE(net.dropped.contains(9));
    EXPECT_FALSE(net.dropped.empty());
}

TEST_F(OnlyTheAttackerPaysFor, ARoomEnteredAndLeftAllTheTimeThoughANeighbourPlaysThere) {
    net.hosts[1] = attackersAddress;
    net.Join(1, room);
    net.server.Tick(net.now += 30);
    // Joining again includes leaving.
    for (int i = 0; i < 26; ++i) net.Join(attacker, room), net.server.Tick(net.now += 0.1);

    net.server.Closed(1);
    net.Join(1, room);
    EXPECT_EQ(net.Heard(1, ToClient::Joined), 2);
    EXPECT_LT(net.Heard(honest, ToClient::PlayerJoined), 22) << "the neighbour twice, the attacker fewer than 20 times of 26";
}

TEST_F(OnlyTheAttackerPaysFor, ARoomsNumbersUsedUp) {
    for (int i = 0; i < 1000; ++i) net.Join(attacker, room);
    net.Join(1, room);
    EXPECT_EQ(net.Heard(1, ToClient::Joined), 1);
}

TEST_F(OnlyTheAttackerPaysFor, AllNumbersOfAnAddressUsedUpBeforeANeighbourComes) {
    for (int i = 0; i < 1000; ++i) net.Join(attacker + i % 50, room), net.server.Closed(attacker + i % 50);
    net.server.Tick(net.now += 25);  // time for one more newcomer of that address
    for (const int peer : {attacker, attacker + 60}) net.Join(peer, room);
    EXPECT_EQ(net.Heard(attacker + 60, ToClient::Joined), 1);
}

TEST_F(OnlyTheAttackerPaysFor, EachRoomEnteredAndLeftSoThatItIsFullForTheNeighbours) {
    for (int i = 0; i < 300; ++i) net.Join(attacker, room);
    for (int i = 1; i < 100; ++i) net.Join(attacker + i, room), net.server.Closed(attacker + i);
    net.server.Closed(attacker);
    net.Join(attacker + 100, room);
    EXPECT_EQ(net.Heard(attacker + 100, ToClient::Joined), 1);
}

TEST_F(OnlyTheAttackerPaysFor, MoreRoomsThanAreListedOfAnAddressBeforeANeighbourOpensOne) {
    for (int i = 0; i < 100; ++i) net.Create(attacker + i);
    net.Enter(1);
    const std::string battle = net.Create(attacker + 100);
    net.server.Tick(net.now += 0.3);
    const Bytes& news = net.sent[1].back();
    EXPECT_NE(std::string(news.begin(), news.end()).find(battle), std::string::npos);
}

TEST_F(OnlyTheAttackerPaysFor, ThePlaceOfAPlayerWhoseConnectionIsCutTakenMeanwhile) {
    for (const int peer : {1, attacker, attacker + 1}) net.Join(peer, room);
    net.server.Tick(net.now += 20);
    for (int i = 0; i < 4; ++i) net.server.Tick(net.now += 0.5);  // in which player 1 says nothing
    net.server.Closed(1);
    for (int i = 2; i < 30; ++i) net.Join(attacker + i, room);
    net.server.Tick(net.now += 15);
    net.Join(1, room);
    EXPECT_EQ(net.Heard(1, ToClient::Joined), 2);
}

TEST_F(OnlyTheAttackerPaysFor, TwoWhoFillAThirdPlayersConnection) {
    for (const int peer : {attacker, attacker + 1}) net.Join(peer, room);
    for (int i = 0; i < 10; ++i) Shoot(attacker, 10'000);
    net.waiting[honest] = 300'000;
    for (int i = 0; i < 10; ++i) Shoot(attacker + 1, 10'000);
    net.server.Tick(net.now += 0.3);
    EXPECT_TRUE(net.dropped.contains(attacker));
    EXPECT_TRUE(net.dropped.contains(attacker + 1));
}

// The server is busy with what many others said before they left. It mustn't end a neighbour's battle with bots for that.
TEST_F(OnlyTheAttackerPaysFor, WorkThatManyMadeBeforeTheyLeft) {
    constexpr int master = 1, bots = 6;
    net.hosts[master] = attackersAddress;
    const std::string battle = net.Create(master, {});
    for (const int peer : {2, 3, 4}) net.Join(peer, battle);
    const auto fight = [&](double seconds) {
        for (const double end = net.now + seconds; net.now < end; net.server.Tick(net.now += 0.1)) {
            Request states(ToServer::States);
            // One state more than there are bots, as if for the master's own vehicle.
            for (int bot = 1; bot <= bots + 1; ++bot) State(states.to, ViewIds::OfRoom(1, bot), net.now);
            net.Say(master, states);
            for (const int peer : {honest, 2, 3, 4}) Ping(peer);
        }
    };
    fight(120);
    EnterRoomsOfFour(180);
    for (int i = 0; i < 180 * 400; ++i) Shoot(attacker + i % 180);
    for (int i = 0; i < 180; ++i) net.server.Closed(attacker + i);
    fight(10);
    EXPECT_FALSE(net.dropped.contains(master));
    EXPECT_GT(net.dropped.size(), 50u);
}

TEST_F(OnlyTheAttackerPaysFor, RoomsThatChangeAllTheTimeOfWhichEveryVisitorHears) {
    net.Enter(1);
    for (int i = 0; i < 60; ++i) net.Create(attacker + i);
    for (int round = 0; round < 100; ++round, net.server.Tick(net.now += 0.3)) {
        for (const int peer : {honest, 1}) Ping(peer);
        for (int i = 0; i < 60; ++i) ChangeRoom(attacker + i, std::string(200, char('a' + round % 20)));
    }
    size_t heard = 0;
    for (const Bytes& message : net.sent[1]) heard += message.size();
    EXPECT_LT(heard, 600'000u) << "otherwise it would be 1.4 MB in 30 seconds";
}

// Another player answers each of the hits, while somebody receives none of it.
TEST_F(OnlyTheAttackerPaysFor, SmallHitsWithoutEnd) {
    for (const int peer : {attacker, attacker + 1, attacker + 2}) net.Join(peer, room);
    net.waiting[attacker + 2] = 100'000;
    const auto tell = [&](int peer, Receivers to, size_t size) {
        Request event(ToServer::Raise);  // the same fields as `Raise` writes, but for these receivers only
        event.to.Double(0), event.to.Byte(1), event.to.Byte(uint8_t(to)), event.to.Byte(0), event.to.Byte(0);
        NetValue(std::string(size, 'x')).Write(event.to);
        net.Say(peer, event);
    };
    for (int hits = 0; hits < 1000; ++hits, net.server.Tick(net.now += 0.05)) {
        tell(attacker + hits % 2, Receivers::Master, 100);
        tell(attacker + 2, Receivers::Master, 1);
        tell(honest, Receivers::Others, 150);
    }
    EXPECT_GT(net.Heard(honest, ToClient::Raised), 900);
}

// In the last three, each of many keeps within the limits.

TEST_F(OnlyTheAttackerPaysFor, ManyWhoKeepTheServerBusy) {
    EnterRoomsOfFour(100);
    for (int round = 0; round < 50; ++round, net.server.Tick(net.now += 0.2))
        for (int i = 0; i < 100 * 100; ++i) Shoot(attacker + i / 100);
    EXPECT_GT(net.dropped.size(), 50u);
}

TEST_F(OnlyTheAttackerPaysFor, ManyWhoMakeTheServerLookForWhatNobodyHasLeftInTheirRooms) {
    const auto ask = [&](int peer, Caching caching, int id) {
        Request request(ToServer::Raise);
        Raise(request.to, caching, NetValue::Table{{"id", id}});
        net.Say(peer, request);
    };
    EnterRoomsOfFour(100);
    for (int i = 0; i < 100 * 100; ++i) ask(attacker + i % 100, Caching::AddAsSender, 1);
    for (int round = 0; round < 50; ++round, net.server.Tick(net.now += 0.2))
        for (int i = 0; i < 100 * 50; ++i) ask(attacker + i / 50, Caching::Remove, 2);
    EXPECT_GT(net.dropped.size(), 50u);
}

TEST_F(OnlyTheAttackerPaysFor, ManyWhoDoNotReceiveWhatIsSentToThem) {
    for (int peer = attacker; peer < places - 1; ++peer) net.Enter(peer), net.waiting[peer] = 1'000'000;
    net.waiting[honest] = 60'000;
    net.server.Tick(net.now += 0.3);
    EXPECT_GT(net.dropped.size(), 50u);
}

TEST(RoomServer, TheSilentAndTheNamelessGo) {
    ServerWithoutNetwork net;
    const std::string room = net.Create(0);
    net.server.Opened(1, 0);  // never greets, but keeps talking
    const auto wait = [&](double seconds, std::initializer_list<int> talking) {
        for (const double end = net.now + seconds; net.now < end; net.server.Tick(net.now += 0.2))
            for (const int peer : talking) {
                Request ping(ToServer::Ping);
                ping.to.Double(0);
                net.Say(peer, ping);
            }
    };
    wait(5, {0, 1});
    EXPECT_EQ(net.dropped, std::set{1});

    // 1. A player who is alone in a room may be silent for longer. Meanwhile, nobody is sent there.
    wait(5, {});
    EXPECT_EQ(net.server.ClientCount(), 1);
    net.Join(2, room);
    EXPECT_EQ(net.Heard(2, ToClient::JoinFailed), 1);
    wait(0.2, {0});
    net.Join(2, room);
    EXPECT_EQ(net.Heard(2, ToClient::Joined), 1);

    // 2. While the server itself stands still nobody is silent.
    net.server.Tick(net.now += 20);
    EXPECT_EQ(net.server.ClientCount(), 2);

    // 3. For a while, players whom a room has lost find it again. Strangers don't.
    wait(16, {});
    EXPECT_EQ(net.server.ClientCount(), 0);
    for (const int peer : {3, 2, 0}) net.Join(peer, room);
    EXPECT_EQ(net.Heard(3, ToClient::Joined), 0);
    EXPECT_EQ(net.Heard(2, ToClient::Joined), 2);
    for (const int peer : {0, 2, 3}) net.server.Closed(peer);
    wait(11, {});
    EXPECT_EQ(net.server.Listing(), "0 clients connected\n");
}
