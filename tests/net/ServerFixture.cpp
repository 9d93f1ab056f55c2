#include "tests/net/ServerFixture.h"

Bytes Greeting(const std::string& token) {
    Request hello(ToServer::Hello);
    hello.to.Byte(RoomLimits::protocolVersion);
    for (auto& text : {token, std::string("tanks"), std::string("v1")}) hello.to.Text(text);
    return hello.bytes;
}

void ServerWithoutNetwork::Enter(int peer) {
    server.Opened(peer);
    dropped.erase(peer);
    server.Received(peer, Greeting("a token of client " + std::to_string(peer)), true);
}

std::string ServerWithoutNetwork::Create(int peer) {
    Enter(peer);
    Request create(ToServer::CreateRoom);
    create.to.Text("Anna");
    create.to.Bool(true);
    create.to.Bool(true);
    create.to.Byte(4);
    NetValue(NetValue::Table{{"mp", 3}, {"lv", 1}}).Write(create.to);
    create.to.Byte(1);
    create.to.Text("mp");
    Say(peer, create);
    for (const Bytes& message : sent[peer]) {
        ByteReader from(message);
        if (static_cast<ToClient>(from.Byte()) != ToClient::Joined) continue;
        from.Byte();
        return std::string(from.Text());
    }
    return "";
}

void ServerWithoutNetwork::Join(int peer, const std::string& room) {
    Enter(peer);
    Request join(ToServer::JoinRoom);
    join.to.Text("Ben");
    join.to.Text(room);
    Say(peer, join);
}

int ServerWithoutNetwork::Heard(int peer, ToClient type) const {
    const auto all = sent.find(peer);
    return all == sent.end()
               ? 0
               : static_cast<int>(std::ranges::count(all->second, static_cast<uint8_t>(type), [](auto& message) { return message[0]; }));
}
