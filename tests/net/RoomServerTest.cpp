#include "engine/net/ViewId.h"
#include "tests/net/ServerFixture.h"

namespace {
void Call(ByteWriter& to, int view, bool buffered, const std::string& argument = "") {
    to.Int32(view);
    to.Text("Shoot");
    to.Bool(buffered);
    NetValue(NetValue::Array{argument}).Write(to);
}

void Raise(ByteWriter& to, Caching caching, const NetValue& content) {
    to.Byte(2);
    to.Byte(static_cast<uint8_t>(Receivers::All));
    to.Byte(static_cast<uint8_t>(caching));
    to.Byte(0);
    content.Write(to);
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
        bool othersToo;
    };
    const Case cases[] = {
        {"a call on another's object", ToServer::Call, [&](auto& to) { Call(to, mastersOwn, false); }, ToClient::Called, false},
        {"a call on the room's object", ToServer::Call, [&](auto& to) { Call(to, rooms, false); }, ToClient::Called, false},
        {"a call on a part of the scene", ToServer::Call, [&](auto& to) { Call(to, 1, true); }, ToClient::Called, true},
        {"another's object destroyed", ToServer::DestroyView, [&](auto& to) { to.Int32(mastersOwn); }, ToClient::ViewDestroyed, false},
        {"the room's object destroyed", ToServer::DestroyView, [&](auto& to) { to.Int32(rooms); }, ToClient::ViewDestroyed, false},
        {"an event kept for the room", ToServer::Raise, [&](auto& to) { Raise(to, Caching::AddForRoom, NetValue::Table{}); },
         ToClient::Raised, false},
        {"an event kept as one's own", ToServer::Raise, [&](auto& to) { Raise(to, Caching::AddAsSender, NetValue::Table{}); },
         ToClient::Raised, true},
        {"the room closed", ToServer::SetRoomAccess, [&](auto& to) { to.Bool(false), to.Bool(false); }, ToClient::RoomAccess, false},
        {"another's state", ToServer::States, [&](auto& to) { State(to, mastersOwn, 1); }, ToClient::States, false},
        {"a state from the future", ToServer::States, [&](auto& to) { State(to, ViewIds::OfPlayer(2, 1), 1e9); }, ToClient::States, false},
        {"another player put out", ToServer::PutOut, [&](auto& to) { to.UInt16(3); }, ToClient::PutOut, false},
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
            const bool future = one.what == std::string("a state from the future");
            EXPECT_EQ(net.Heard(witness, one.result), (sender == master && !future) || one.othersToo);
            EXPECT_TRUE(net.dropped.empty());
        }
    }
}

TEST(RoomServer, NobodyFillsItsMemoryOrFloodsTheOthers) {
    // 1. What one player may leave behind for later ones has an end; the room's own things still fit.
    ServerWithoutNetwork net;
    const std::string room = net.Create(0);
    net.Join(1, room);
    for (int i = 0; i < 200; ++i) {
        Request call(ToServer::Call);
        Call(call.to, 1, true, std::string(1000, 'x'));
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

    // 2. Room properties that are too large are refused as a whole.
    for (int i = 0; i < 3; ++i) {
        Request properties(ToServer::SetRoomProperties);
        NetValue(NetValue::Table{{"big " + std::to_string(i), std::string(10'000, 'x')}}).Write(properties.to);
        net.Say(1, properties);
    }
    EXPECT_EQ(net.Heard(0, ToClient::RoomProperties), 1);

    // 3. Who sends too much is out, and so is who doesn't take what it is sent.
    for (int i = 0; i < 10'000 && net.dropped.empty(); ++i) {
        Request ping(ToServer::Ping);
        ping.to.Double(i);
        net.Say(1, ping);
    }
    EXPECT_EQ(net.dropped, std::set{1});
    EXPECT_EQ(net.Heard(0, ToClient::PlayerLeft), 1);
    net.waiting = 10 << 20;
    net.Say(0, event);
    net.server.Tick(net.now += 0.3);
    EXPECT_TRUE(net.dropped.contains(0));
}

TEST(RoomServer, TheSilentAndTheNamelessGo) {
    ServerWithoutNetwork net;
    net.Create(0);
    net.server.Opened(1);  // never greets, but keeps talking
    for (int i = 0; i < 25; ++i) {
        Request ping(ToServer::Ping);
        ping.to.Double(i);
        net.Say(0, ping);
        net.server.Tick(net.now += 0.2);
    }
    EXPECT_EQ(net.dropped, std::set{1});
    EXPECT_EQ(net.server.ClientCount(), 1);
    for (int i = 0; i < 16; ++i) net.server.Tick(net.now += 0.2);
    EXPECT_EQ(net.server.ClientCount(), 0);
    EXPECT_EQ(net.server.Listing(), "0 clients connected\n");
}
