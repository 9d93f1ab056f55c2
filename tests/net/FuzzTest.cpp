#include <array>
#include <cstdlib>
#include <random>

#include "tests/net/ServerFixture.h"

// Feeds broken messages to the server and to the client, in one long session each. libFuzzer (tests/fuzz) has many short ones.
//     FUZZ_INPUTS=10000000 FUZZ_SEED=2 build-sanitize/bin/net_tests --gtest_filter='Fuzz*'
static int Setting(const char* name, int otherwise) {
    const char* wanted = std::getenv(name);
    return wanted ? std::atoi(wanted) : otherwise;
}
static int Inputs() {
    return Setting("FUZZ_INPUTS", 20'000);
}

namespace {
struct Breaker {
    std::mt19937 random{uint32_t(Setting("FUZZ_SEED", 1))};
    std::vector<Bytes> samples;

    size_t Below(size_t most) { return random() % std::max<size_t>(most, 1); }

    // Returns a good message with one to four changes, or now and then mere noise.
    Bytes Next() {
        Bytes bytes = samples[Below(samples.size())];
        if (Below(50) == 0) {
            bytes.resize(Below(60));
            for (uint8_t& byte : bytes) byte = uint8_t(random());
            return bytes;
        }
        for (size_t changes = 1 + Below(4); changes > 0 && !bytes.empty(); --changes) {
            const size_t at = Below(bytes.size());
            switch (Below(6)) {
                case 0:
                    bytes[at] ^= uint8_t(1 << Below(8));
                    break;
                case 1:
                    bytes[at] = uint8_t(random());
                    break;
                case 2:
                    bytes[at] = std::array<uint8_t, 4>{0, 1, 127, 255}[Below(4)];
                    break;
                case 3:
                    bytes.resize(at);
                    break;
                case 4:
                    bytes.insert(bytes.begin() + at, 1 + Below(9), uint8_t(Below(16)));
                    break;
                case 5: {  // the rest of another message
                    const Bytes& other = samples[Below(samples.size())];
                    const size_t from = Below(other.size());
                    bytes.resize(at);
                    bytes.insert(bytes.end(), other.begin() + from, other.end());
                    break;
                }
            }
        }
        return bytes;
    }
};
}

TEST(Fuzz, NoMessageHarmsTheServer) {
    ServerWithoutNetwork net;
    std::string room = net.Create(0);
    Breaker breaker;
    breaker.samples = GoodRequests(room);
    const Bytes ping = breaker.samples[0];
    Breaker greetings;
    greetings.samples = {Greeting("a token of client 3")};
    for (int i = Inputs(); i > 0; --i) {
        // A second client, at times the master, sends the broken messages, and comes back whenever it is thrown out.
        if (i % 64 == 0 || net.dropped.contains(1)) {
            net.hosts[1] = i;  // another address each time: one alone may use only a part of the room's player numbers
            net.server.Closed(1);
            net.Join(1, room);
            net.server.Opened(3, /*host=*/0);
            net.server.Received(3, greetings.Next(), /*reliable=*/true);
            net.server.Closed(3);
        }
        net.Say(1, breaker.Next());
        net.server.Received(0, ping, /*reliable=*/false);  // otherwise the first client would be given up as silent
        net.server.Tick(net.now += 0.02);
        net.sent.clear();
        if (i % 1000 == 0) {  // a new room: each entry has used up a player number of the old one
            net.server.Closed(0);
            room = net.Create(0);
            breaker.samples = GoodRequests(room);
        }
    }
    net.Join(2, room);
    EXPECT_EQ(net.Heard(2, ToClient::Joined), 1) << "the others play on";
}

TEST(Fuzz, NoMessageHarmsTheClient) {
    // 1. The samples are what a server sends in a battle.
    Breaker breaker;
    breaker.samples = GoodMessages();

    // 2. A client in a room, which reads all values that it is given.
    ReaderOfAll reader;
    RealtimeClient client;
    client.log = [](const std::string&) {};
    client.AddListener(&reader);
    client.SetViewListener(&reader);
    for (int i = Inputs(); i > 0; --i) {
        if (!client.CurrentRoom() || i % 1000 == 0) {
            client.OfflineMode(false);
            client.OfflineMode(true);
            ASSERT_TRUE(client.CreateRoom({}));
        }
        const Bytes message = breaker.Next();
        client.Receive(message, /*reliable=*/message.empty() || message[0] != uint8_t(ToClient::States));
    }
    EXPECT_GT(reader.read, 0u);

    // 3. A client that looks for a room and enters it.
    std::erase_if(breaker.samples, [](const Bytes& message) {
        return message[0] != uint8_t(ToClient::Joined) && message[0] != uint8_t(ToClient::Rooms) &&
               message[0] != uint8_t(ToClient::JoinFailed);
    });
    // The list is a new one, complete, and has 0 rooms.
    const Bytes welcome{uint8_t(ToClient::Welcome)}, emptyList{uint8_t(ToClient::Rooms), 1, 1, 0, 0}, putOut{uint8_t(ToClient::PutOut)};
    client.OfflineMode(false);
    client.ownThread = false;  // so it only writes down what it would send
    client.regions = {RegionServer{}};
    int joined = 0;
    for (int i = Inputs() / 10; i > 0; --i) {
        if (i % 1000 == 0) client.Disconnect(), client.Update();
        if (!client.IsConnected()) client.Connect(""), client.Receive(welcome, /*reliable=*/true);
        if (client.CurrentRoom()) client.Receive(putOut, /*reliable=*/true), ++joined;
        if (!client.IsInLobby()) client.Receive(emptyList, /*reliable=*/true);
        client.JoinRoom("somewhere");
        client.Receive(breaker.Next(), /*reliable=*/true);
    }
    EXPECT_GT(joined, 0);
}
