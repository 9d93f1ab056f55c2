#include <arpa/inet.h>
#include <signal.h>
#include <sys/socket.h>
#include <sys/wait.h>
#include <unistd.h>

#include <algorithm>
#include <cstdio>
#include <filesystem>
#include <fstream>
#include <random>
#include <utility>

#include "harness/TemporaryFolder.h"
#include "tests/net/RoomFixture.h"

TEST(Rooms, ALateGuestHearsWhatWasKeptInItsOrder) {
    const ServerProcess server;
    TestClient host(server.region, "Anna"), guest(server.region, "Ben");
    Create(host, {.properties = {{"mp", 2}, {"secret", 1}}, .lobbyProperties = {"mp"}});
    EXPECT_EQ(host.All(), "connected; created; joined");
    EXPECT_TRUE(host.IsMaster());

    // 1. What happens before the guest comes.
    const ViewId vehicle = host.AllocateViewId(), bot = host.AllocateSceneViewId(), mine = host.AllocateViewId();
    host.Call(1, "VehicleSpawn", {"tank", vehicle}, /*buffered=*/true);
    host.Call(vehicle, "Shoot", {1});
    host.RaiseEvent(2, NetValue::Table{{"id", bot}, {"data", NetValue::Array{"bot"}}},
                    {.receivers = Receivers::All, .caching = Caching::AddForRoom});
    host.RaiseEvent(4, NetValue::Table{{"id", mine}, {"data", "mine"}}, {.caching = Caching::AddAsSender});
    host.RaiseEvent(4, NetValue::Table{{"id", mine}}, {.caching = Caching::Remove});
    host.SetPlayerProperties({{"hl", 100}});
    host.SetRoomProperties({{"secret", {}}, {"lm", -1}, {"mp", 3}});

    // 2. The lobby shows the guest the listed properties with their latest values. The guest hears the rest on entering.
    EnterLobby(guest);
    ASSERT_TRUE(
        Until({&host, &guest}, [&] { return guest.RoomList().size() == 1 && guest.RoomList()[0].properties.at("mp").As<int>() == 3; }));
    const RoomEntry entry = guest.RoomList()[0];
    EXPECT_EQ(NetValue(entry.properties).ToString(), "{host: 1, mp: 3}") << "the server numbers the addresses that rooms come from";
    EXPECT_EQ(entry.playerCount, 1);
    ASSERT_TRUE(guest.JoinRoom(entry.name));
    EXPECT_FALSE(guest.IsInLobby());
    ASSERT_TRUE(Until({&host, &guest}, [&] { return guest.heard.size() >= 4; }));
    // Events that were kept for the room come from 0, and not from the player who raised them.
    EXPECT_EQ(guest.All(), "connected; joined; call 1 VehicleSpawn[\"tank\", " + std::to_string(vehicle) +
                               "] from 1; event 2 {data: [\"bot\"], id: " + std::to_string(bot) + "} from 0");
    auto properties = guest.CurrentRoom()->properties;
    EXPECT_EQ(properties.erase("again"), 1u) << "the key by which players meet again";
    EXPECT_EQ(NetValue(properties).ToString(), "{lm: -1, mp: 3}");
    EXPECT_EQ(guest.CurrentRoom()->players.at(1).properties.at("hl").As<int>(), 100);
    EXPECT_EQ(guest.LocalPlayerNumber(), 2);

    // 3. Whoever runs the server can see them.
    const std::string listing = server.Listing();
    for (const char* part : {"2 clients connected", "tanks v1, 2 players", " Anna (master)", " Ben\n"})
        EXPECT_NE(listing.find(part), std::string::npos) << part << " in\n" << listing;
}

// A client as a process of its own. It is made before the test has threads, starts when `Enter` names a room, and runs until it is killed.
class ClientProcess {
public:
    ClientProcess(const RegionServer& region, const std::string& session) {
        int ends[2];
        if (pipe(ends) != 0) throw std::runtime_error("no pipe");
        start = ends[1];
        process = fork();
        if (process != 0) return;

        char room[64] = "";
        if (read(ends[0], room, sizeof room - 1) <= 0) _exit(1);
        TestClient client(region, "killed");
        client.session = session;
        if (room == std::string("new")) {
            Create(client);
            client.Call(1, "VehicleSpawn", {"first"}, /*buffered=*/true);
        } else {
            Join(client, room);
        }
        Until({&client}, [] { return false; }, 60);
        _exit(0);
    }
    ~ClientProcess() { Kill(); }

    void Enter(const std::string& room) { EXPECT_GT(write(start, room.data(), room.size()), 0); }
    void Kill() {
        if (process == 0) return;
        kill(process, SIGKILL);
        waitpid(std::exchange(process, 0), nullptr, 0);
    }

private:
    int process, start;
};

TEST(Rooms, AKilledMasterLeavesAndReturnsAsTheSame) {
    const ServerProcess server;
    const std::string session = "the session of one player";
    ClientProcess first(server.region, session), second(server.region, session);
    TestClient witness(server.region);
    first.Enter("new");
    EnterLobby(witness);
    ASSERT_TRUE(Until({&witness}, [&] { return witness.RoomList().size() == 1; }));
    const std::string room = witness.RoomList()[0].name;
    ASSERT_TRUE(witness.JoinRoom(room));
    ASSERT_TRUE(Until({&witness}, [&] { return witness.heard.size() == 3; })) << witness.All();

    // 1. The master is back before anybody has noticed, so its old player leaves first.
    first.Kill();
    witness.heard.clear();
    second.Enter(room);
    ASSERT_TRUE(Until({&witness}, [&] { return witness.heard.size() == 4; })) << witness.All();
    EXPECT_EQ(witness.All(), "player left 1, master is 2; master 2; objects of 1 go; player joined 3");
    EXPECT_TRUE(witness.IsMaster());

    // 2. It stays away, and its silence shows that.
    second.Kill();
    witness.heard.clear();
    const double start = witness.Time();
    ASSERT_TRUE(Until({&witness}, [&] { return witness.heard.size() == 2; }, RoomLimits::silence + 30)) << witness.All();
    EXPECT_EQ(witness.All(), "player left 3, master is 2; objects of 3 go");
    EXPECT_GT(witness.Time() - start, 2);  // seconds: a shorter silence ends nothing

    // 3. The first player back in the empty room is its master, and hears of it.
    witness.Disconnect();
    Join(witness, room);
    EXPECT_TRUE(witness.All().ends_with("joined; master 4")) << witness.All();
}

// The room's objects stand still while their master is away.
TEST(Rooms, AMasterWhoTurnsAwayLeavesTheRoomToAPlayerWhoIsThere) {
    const ServerProcess server;
    TestClient first(server.region), second(server.region), third(server.region);
    TestClient* const all[] = {&first, &second, &third};
    Create(first);
    for (TestClient* client : {&second, &third}) Join(*client, first.CurrentRoom()->name);
    ASSERT_TRUE(Until({&first}, [&] { return first.CurrentRoom()->players.size() == 3; }));
    int turns = 0;
    enum Turn { Away, Back };
    const auto expectMaster = [&](int master, int player, Turn turn) {  // once this player has turned away or back
        TestClient& client = *all[player - 1];
        client.Paused(turn == Away);
        EXPECT_FALSE(turn == Away && client.IsMaster()) << "also before the server has heard of it";
        client.RaiseEvent(1, ++turns);  // and then all hear this
        const std::string last = "event 1 " + std::to_string(turns) + " from " + std::to_string(player);
        EXPECT_TRUE(Until({&first, &second, &third},
                          [&] {
                              return std::ranges::all_of(all, [&](TestClient* one) {
                                  return one->MasterNumber() == master && (one == &client || one->heard.back() == last);
                              });
                          }))
            << last << ": " << first.All() << " / " << second.All() << " / " << third.All();
    };
    expectMaster(2, 1, Away);
    expectMaster(2, 1, Back);
    expectMaster(2, 3, Away);
    expectMaster(1, 2, Away);
    expectMaster(1, 1, Away);  // nobody else is there
    expectMaster(3, 3, Back);
    third.Disconnect();  // the other two are both away, so the first of them is master all the same
    EXPECT_TRUE(Until({&first, &second}, [&] { return first.IsMaster() && second.MasterNumber() == 1; }));
}

TEST(Rooms, DisconnectingTellsItsListenerInOrderInsideTheCall) {
    const ServerProcess server;
    TestClient host(server.region), guest(server.region);
    Create(host);
    Join(guest, host.CurrentRoom()->name);
    ASSERT_TRUE(Until({&host}, [&] { return host.CurrentRoom()->players.size() == 2; }));

    guest.heard.clear();
    guest.Disconnect();
    EXPECT_FALSE(guest.IsConnected());
    EXPECT_EQ(guest.All(), "left room; disconnected; all objects go");
    guest.Disconnect();
    EXPECT_EQ(guest.heard.size(), 3u);
    ASSERT_TRUE(Until(
        {&host}, [&] { return host.CurrentRoom()->players.size() == 1; }, 2))
        << "it said goodbye, so nobody waits for its silence";
}

// Players who are alone with bots (`playsAlone`) need no server for their battle, and neither does a winner whose opponent has left. A
// player who still waits for an opponent has no battle.
TEST(Rooms, WhenTheServerStopsAPlayerWhoIsAlonePlaysOn) {
    auto server = std::make_unique<ServerProcess>();
    TestClient lone(server->region), winner(server->region), waiting(server->region), host(server->region), guest(server->region);
    winner.playsAlone = waiting.playsAlone = false;
    for (TestClient* client : {&lone, &winner, &waiting, &host}) Create(*client);
    Join(guest, winner.CurrentRoom()->name);
    guest.Disconnect();
    Join(guest, host.CurrentRoom()->name);
    const auto playersOf = [](const TestClient& client) { return client.CurrentRoom()->players.size(); };
    ASSERT_TRUE(Until({&lone, &winner, &waiting, &host}, [&] {
        return playersOf(host) == 2 && playersOf(winner) == 1 && winner.All().find("player left") != std::string::npos;
    }));

    for (TestClient* client : {&lone, &winner, &waiting, &host, &guest}) client->heard.clear();
    server.reset();
    const auto hasNews = [&] { return !lone.heard.empty() || !winner.heard.empty(); };
    EXPECT_FALSE(Until({&lone, &winner, &waiting, &host, &guest}, hasNews, 4)) << lone.All() << winner.All();
    for (TestClient* client : {&waiting, &host, &guest})
        EXPECT_EQ(client->All(), "connection failed: ServerStopped; left room; disconnected; all objects go");

    lone.RaiseEvent(1, 5, {.receivers = Receivers::All});
    EXPECT_EQ(lone.All(), "event 1 5 from 1") << "bots, bonuses and the player's items come by such events";
    lone.heard.clear();
    lone.Disconnect();
    EXPECT_EQ(lone.All(), "left room; disconnected; all objects go");
    lone.heard.clear();
    lone.Connect("v1");
    ASSERT_TRUE(Until({&lone}, [&] { return !lone.heard.empty(); }));
    EXPECT_EQ(lone.All(), "connecting failed: ServerUnreachable");
}

TEST(Rooms, APlayerWhoIsPutOutOrRefusedIsInTheLobby) {
    const ServerProcess server;
    TestClient host(server.region), guest(server.region), other(server.region);
    Create(host, {.mostPlayers = 2});
    const std::string room = host.CurrentRoom()->name;
    Join(other, room);
    ASSERT_TRUE(Until({&host}, [&] { return host.CurrentRoom()->players.size() == 2; }));
    for (int i = 0; i < 5; ++i) host.PutOut(2);  // player 2 has just come, so the server leaves them there
    other.heard.clear();
    other.Receive(Bytes{uint8_t(ToClient::PutOut)}, /*reliable=*/true);  // as if they were put out; for the server the room stays full
    EXPECT_TRUE(other.IsConnected() && !other.CurrentRoom());
    EXPECT_EQ(other.All(), "left room; all objects go");

    EnterLobby(guest);
    const auto isRefused = [&](const std::string& name, const std::string& reason) {
        guest.heard.clear();
        const int lists = guest.lists;
        ASSERT_TRUE(guest.JoinRoom(name));
        ASSERT_TRUE(Until({&host, &guest}, [&] { return guest.IsInLobby(); }));
        EXPECT_EQ(guest.All(), "join failed: " + reason);
        EXPECT_GT(guest.lists, lists);
    };
    isRefused(room, "full");
    host.SetRoomOpen(false);
    ASSERT_TRUE(Until({&host, &guest}, [&] { return !guest.RoomList()[0].open; }));
    isRefused(room, "closed");
    isRefused("no such room", "gone");
    host.SetRoomVisible(false);
    EXPECT_TRUE(Until({&host, &guest}, [&] { return guest.RoomList().empty(); }));
}

TEST(Rooms, EverybodyEndsWithTheSameRoomProperties) {
    const ServerProcess server;
    TestClient host(server.region), guest(server.region);
    Create(host);
    Join(guest, host.CurrentRoom()->name);
    ASSERT_TRUE(Until({&host}, [&] { return host.CurrentRoom()->players.size() == 2; }));

    // Both clients count without waiting for each other. A client's own value never jumps back to an older one of the other's.
    for (int i = 1; i <= 200; ++i) {
        for (TestClient* client : {&host, &guest}) {
            const int value = i * 10 + client->LocalPlayerNumber();
            client->SetRoomProperties({{"n", value}});
            EXPECT_EQ(client->RoomProperty("n").As<int>(), value);
            client->Update();
        }
    }
    host.SetRoomProperties({{"done 1", true}});
    guest.SetRoomProperties({{"done 2", true}});
    EXPECT_TRUE(host.IsUnderWay("done 1"));
    ASSERT_TRUE(Until({&host, &guest}, [&] { return !host.RoomProperty("done 2").IsNone() && !guest.RoomProperty("done 1").IsNone(); }));
    EXPECT_TRUE(Until({&host}, [&] { return !host.IsUnderWay("done 1"); }));
    EXPECT_EQ(host.RoomProperty("n").As<int>(), guest.RoomProperty("n").As<int>());
}

TEST(Rooms, StatesCarryTheirTimeOnASharedClock) {
    const ServerProcess server;
    TestClient host(server.region), guest(server.region);
    Create(host);
    Join(guest, host.CurrentRoom()->name);
    ASSERT_TRUE(Until({&host}, [&] { return host.CurrentRoom()->players.size() == 2; }));
    EXPECT_GT(host.Time(), 0);
    EXPECT_LT(host.Time(), 100);  // the server's clock has just begun
    EXPECT_NEAR(host.Time(), guest.Time(), 0.1);

    const ViewId own = host.AllocateViewId(), foreign = guest.AllocateViewId(), bot = host.AllocateSceneViewId();
    ASSERT_TRUE(Until({&host, &guest}, [&] {
        host.SendState(own, {Vec3{1, 2, 3}, Quat{}, true});
        host.SendState(bot, {1.5f});
        host.SendState(foreign, {"forged"});
        return guest.states.size() >= 2;
    }));
    EXPECT_EQ(guest.states.at(own).second.at(0).As<Vec3>(), (Vec3{1, 2, 3}));
    EXPECT_NEAR(guest.states.at(own).first, guest.Time(), 1);
    EXPECT_TRUE(guest.states.contains(bot));
    EXPECT_FALSE(guest.states.contains(foreign));
    EXPECT_FALSE(host.states.contains(own)) << "states never come back to their sender";

    // An unreadable state, from a hostile player, travels together with others.
    Bytes together;
    ByteWriter to(together);
    to.Byte(uint8_t(ToClient::States));
    for (const NetValue& state : {NetValue("no list"), NetValue(NetValue::Array{7})}) {
        to.Int32(state.Is<std::string>() ? 1 : own);  // whose state
        to.Double(1);                                 // when it was sent
        to.Block(state.ToBytes());
    }
    guest.Receive(together, /*reliable=*/false);
    EXPECT_EQ(guest.states.at(own).second.at(0).As<int>(), 7);
}

TEST(Rooms, OfflineABattleNeedsNoServer) {
    TestClient client({});
    client.OfflineMode(true);
    EXPECT_TRUE(client.IsConnected() && client.IsMaster());
    ASSERT_TRUE(client.CreateRoom({.properties = {{"mp", 2}}}));
    client.Call(1, "VehicleSpawn", {5}, /*buffered=*/true);
    client.SetRoomProperties({{"bc", 1}});
    const ViewId bot = client.AllocateSceneViewId();
    EXPECT_TRUE(client.IsMine(bot) && client.IsMine(client.AllocateViewId()));
    client.RaiseEvent(1, 5, {.receivers = Receivers::All});
    client.RaiseEvent(1, 6);
    client.DestroyView(bot);
    EXPECT_EQ(client.All(),
              "created; joined; call 1 VehicleSpawn[5] from 1; room {bc: 1}; event 1 5 from 1; destroyed " + std::to_string(bot));

    client.heard.clear();
    client.OfflineMode(false);
    client.Disconnect();
    EXPECT_EQ(client.All(), "");
    EXPECT_EQ(client.RoomProperty("mp").As<int>(), 2) << "the table after the battle still reads it";
    EXPECT_FALSE(client.IsConnected());
}

// Datagrams that are no messages at all, and some that begin like those of a connection.
TEST(Rooms, NoiseFromStrangersDisturbsNobody) {
    const ServerProcess server;
    TestClient host(server.region), guest(server.region);
    Create(host);

    const int noise = socket(AF_INET, SOCK_DGRAM, 0);
    sockaddr_in to{AF_INET, htons(uint16_t(server.region.port)), {inet_addr(server.region.address.c_str())}, {}};
    ASSERT_EQ(connect(noise, reinterpret_cast<sockaddr*>(&to), sizeof to), 0);
    std::mt19937 random(1);
    for (int i = 0; i < 20'000; ++i) {
        Bytes bytes(random() % 80);
        for (uint8_t& byte : bytes) byte = uint8_t(random());
        const Bytes beginning{uint8_t(i % 5), 0, 0};  // each kind; the first place is the host's
        if (i % 2) std::copy_n(beginning.begin(), std::min(beginning.size(), bytes.size()), bytes.begin());
        send(noise, bytes.data(), bytes.size(), 0);
        if (i % 100 == 0) host.Update();
    }
    close(noise);
    Join(guest, host.CurrentRoom()->name);
    EXPECT_TRUE(Until({&host}, [&] { return host.CurrentRoom() && host.CurrentRoom()->players.size() == 2; })) << host.All();
}

TEST(RoomServerProgram, NamesItsDamagedKeyAndTheReason) {
    const TemporaryFolder own;
    const std::filesystem::path& folder = own.path;
    const auto program = std::filesystem::read_symlink("/proc/self/exe").parent_path() / "roomserver";
    for (const auto& [text, reason] : {std::pair("", "it is empty"), {"12ab", "64 hexadecimal digits"}}) {
        std::ofstream(folder / "secret.key") << text;
        FILE* command = popen((program.string() + " --data " + folder.string() + " 2>&1").c_str(), "r");
        std::string said;
        for (int c; (c = std::fgetc(command)) != EOF;) said += char(c);
        EXPECT_NE(pclose(command), 0);
        EXPECT_NE(said.find((folder / "secret.key").string()), std::string::npos) << said;
        EXPECT_NE(said.find(reason), std::string::npos) << said;
    }
}
