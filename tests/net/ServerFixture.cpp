#include "tests/net/ServerFixture.h"

Bytes Greeting(const std::string& token) {
    Request hello(ToServer::Hello);
    hello.to.Byte(RoomLimits::protocolVersion);
    for (auto& text : {token, std::string("tanks"), std::string("v1")}) hello.to.Text(text);
    return hello.bytes;
}

std::string TokenOf(int peer) {
    return "a token of client " + std::to_string(peer);
}

void ServerWithoutNetwork::Enter(int peer) {
    server.Opened(peer, hosts.contains(peer) ? hosts[peer] : 1000 + uint32_t(peer));
    dropped.erase(peer);
    server.Received(peer, Greeting(TokenOf(peer)), /*reliable=*/true);
}

std::string ServerWithoutNetwork::Create(int peer, const NetValue::Table& properties, Access access) {
    Enter(peer);
    Request create(ToServer::CreateRoom);
    create.to.Text("Anna");
    create.to.Bool(access.open);
    create.to.Bool(/*visible=*/true);
    create.to.Byte(access.places);
    NetValue(properties).Write(create.to);
    create.to.Byte(1), create.to.Text("mp");     // the only property that the lobby lists
    create.to.Byte(1), create.to.Text("stake");  // the only one that players other than the master may write
    Say(peer, create);
    for (const Bytes& message : sent[peer] | std::views::reverse) {
        ByteReader from(message);
        if (static_cast<ToClient>(from.Byte()) != ToClient::Joined) continue;
        from.Byte();  // whether it was created
        return std::string(from.Text());
    }
    return "";
}

NetValue::Table ServerWithoutNetwork::PropertiesOfRoom(int peer) const {
    for (const Bytes& message : sent.at(peer) | std::views::reverse) {
        ByteReader from(message);
        if (static_cast<ToClient>(from.Byte()) != ToClient::Joined) continue;
        // Skips what comes before them in a Joined, see RoomProtocol.h.
        from.Byte(), from.Text(), from.UInt16(), from.UInt16(), from.Byte(), from.Byte(), from.Byte();
        return NetValue::Read(from).As<NetValue::Table>();
    }
    return {};
}

void ServerWithoutNetwork::Join(int peer, const std::string& room, int lost) {
    Enter(peer);
    Request join(ToServer::JoinRoom);
    join.to.Text("Ben");
    join.to.Text(room);
    if (lost >= 0) join.to.Text(TokenOf(lost));
    Say(peer, join);
}

int ServerWithoutNetwork::Heard(int peer, ToClient type) const {
    const auto all = sent.find(peer);
    return all == sent.end() ? 0 : int(std::ranges::count(all->second, uint8_t(type), [](auto& message) { return message[0]; }));
}

namespace {
struct Thing {
    int number;
};
}

// ToServer in RoomProtocol.h says what each request holds.
std::vector<Bytes> GoodRequests(const std::string& room) {
    NetValue::Register<Thing>(
        /*code=*/84, [](const Thing& thing) { return Bytes(4, uint8_t(thing.number)); },
        [](ByteView bytes) -> std::optional<Thing> {
            if (bytes.empty()) return {};
            return Thing{ByteReader(bytes).Int32()};
        });
    const NetValue all = NetValue::Table{
        {"id", 1001},
        {"data", NetValue::Array{
                     "bot", Thing{1}, std::vector<Thing>{{2}, {3}}, Vec3{1, 2, 3}, Quat{}, 1.5, 2.5f, true, uint8_t(1), int16_t(2), {}}}};
    std::vector<Bytes> requests;
    const auto add = [&](ToServer type, const std::function<void(ByteWriter&)>& write) {
        Request request(type);
        write(request.to);
        requests.push_back(request.bytes);
    };
    add(ToServer::Ping, [](auto& to) { to.Double(1); });
    add(ToServer::CreateRoom, [&](auto& to) {
        to.Text("Anna"), to.Bool(true), to.Bool(true), to.Byte(10), all.Write(to), to.Byte(2), to.Text("id"), to.Text("data"), to.Byte(1),
            to.Text("id");
    });
    add(ToServer::JoinRoom, [&](auto& to) { to.Text("Ben"), to.Text(room), to.Text(""); });
    add(ToServer::SetRoomProperties, [&](auto& to) { all.Write(to); });
    add(ToServer::SetPlayerProperties, [&](auto& to) { all.Write(to); });
    add(ToServer::SetRoomAccess, [](auto& to) { to.Bool(true), to.Bool(true); });
    add(ToServer::Call,
        [&](auto& to) { to.Double(1), to.Int32(1), to.Text("VehicleSpawn"), to.Bool(true), NetValue(NetValue::Array{all}).Write(to); });
    for (const Caching caching : {Caching::None, Caching::AddAsSender, Caching::AddForRoom, Caching::Remove})
        add(ToServer::Raise, [&](auto& to) {
            to.Double(1), to.Byte(2), to.Byte(3), to.Byte(uint8_t(caching)), to.Byte(2), to.UInt16(1), to.UInt16(2), all.Write(to);
        });
    add(ToServer::DestroyView, [](auto& to) { to.Int32(1001); });
    add(ToServer::PutOut, [](auto& to) { to.UInt16(2); });
    for (const bool away : {true, false}) add(ToServer::Away, [=](auto& to) { to.Bool(away); });
    add(ToServer::States, [&](auto& to) {
        // Objects of the scene, of the room and of player 1.
        for (int view : {1, 1001, 1'000'001'001}) to.Int32(view), to.Double(1), to.Block(NetValue(NetValue::Array{all}).ToBytes());
    });
    return requests;
}

std::vector<Bytes> GoodMessages() {
    ServerWithoutNetwork net;
    const std::string room = net.Create(0);
    net.Join(1, room);
    for (const Bytes& request : GoodRequests(room)) net.Say(0, request);
    net.server.Tick(net.now += 1);
    net.Join(2, room);
    std::vector<Bytes> all;
    for (auto& [peer, messages] : net.sent) all.insert(all.end(), messages.begin(), messages.end());
    std::erase_if(all, [](const Bytes& message) { return message.size() > 4000; });
    return all;
}
