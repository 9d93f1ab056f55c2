// Fills a room server with players who send as much as in a battle, and prints how well they are served:
//     roomplayers --at 127.0.0.1:4000 --key KEY --players 50 --seconds 600
// Each sends ten states of 60 bytes and two events of 120 bytes a second to the others in the room. With `--loss 8 --delay 40`, the network
// between them and the server is bad: each way, it loses 8 per cent and takes 40 milliseconds, or up to half as long again.
#include <poll.h>
#include <unistd.h>

#include <algorithm>
#include <cstdio>

#include "engine/net/RealtimeClient.h"
#include "engine/net/SteadySeconds.h"
#include "tools/roomplayers/BadLink.h"

namespace {
struct Options {
    RegionServer server;
    int players = 10, perRoom = 10, silent = 0;  // `silent` of them vanish halfway, like crashed games; what they miss counts as lost
    double seconds = 10;
    bool waits = false;  // begins the battle only when its input ends, so that several of these programs begin together
    BadLink::Quality link;
};

// How long messages took, and how many should have arrived.
struct Delays {
    double expected = 0;
    std::vector<float> milliseconds;

    void Arrived(double sent) { milliseconds.push_back(float((SteadySeconds() - sent) * 1000)); }
    void Print(const char* what) {
        std::ranges::sort(milliseconds);
        const auto at = [&](double share) {
            return milliseconds.empty() ? 0 : milliseconds[size_t(share * double(milliseconds.size() - 1))];
        };
        std::printf("%s: %zu, lost %.2f %%, median %.1f ms, 95 %% %.1f ms, 99 %% %.1f ms\n", what, milliseconds.size(),
                    100 * (1 - double(milliseconds.size()) / std::max(expected, 1.0)), at(0.5), at(0.95), at(0.99));
    }
};

constexpr const char* gameVersion = "1";  // any will do, but players meet only those with the same one

Delays stateDelays, eventDelays;
int broken = 0, othersGone = 0;

struct SimulatedPlayer : RealtimeClient, RealtimeListener, ViewListener {
    explicit SimulatedPlayer(const RegionServer& server) {
        regions = {server};
        applicationId = "simulated";
        ownThread = false;
        AddListener(this);
        SetViewListener(this);
    }

    // The time of sending, and text that makes the message as long as in a battle. The client adds `header` bytes before these.
    static NetValue::Array Filled(int bytes, int header) {
        constexpr int time = 9, text = 3, array = 3;  // bytes that these take beside the letters
        return {SteadySeconds(), std::string(bytes - header - time - text - array, '.')};
    }
    void SendBattleState() {
        SendState(view, Filled(60, /*header=*/14));
        stateDelays.expected += double(CurrentRoom()->players.size()) - 1;
    }
    void SendBattleEvent() {
        RaiseEvent(1, Filled(120, /*header=*/5));
        eventDelays.expected += double(CurrentRoom()->players.size()) - 1;
    }

    void RoomJoined() override { view = AllocateViewId(); }
    void StateReceived(ViewId, double, const NetValue::Array& state) override { stateDelays.Arrived(state.at(0).As<double>()); }
    void EventRaised(uint8_t, const NetValue& content, CallInfo) override {
        eventDelays.Arrived(content.As<NetValue::Array>().at(0).As<double>());
    }
    void ConnectingFailed(DisconnectCause) override { Connect(gameVersion); }  // the server is busy: tries again, as a player would
    void ConnectionFailed(DisconnectCause cause) override {
        ++broken;
        std::printf("a player was dropped: %s\n", ToString(cause));
    }
    void PlayerLeft(const RoomPlayer&) override { ++othersGone; }
    void Called(ViewId, const std::string&, const NetValue::Array&, CallInfo) override {}
    void ViewDestroyed(ViewId) override {}
    void DestroyViewsOf(int) override {}
    void DestroyAllViews() override {}

    ViewId view = 0;
    double nextState = 0, nextEvent = 0;
    bool silent = false;
};

using Players = std::vector<std::unique_ptr<SimulatedPlayer>>;

void WaitFor(Players& players, const std::function<bool(SimulatedPlayer&)>& condition) {
    const double latest = SteadySeconds() + 60;
    while (!std::ranges::all_of(players, [&](auto& player) { return condition(*player); })) {
        if (SteadySeconds() > latest) throw std::runtime_error("the server does not let all players in");
        for (auto& player : players) player->Update();
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
}

void Play(const Options& options) {
    // 1. Rooms fill one after another: the first player creates the room, and the others join it.
    Players players;
    while (int(players.size()) < options.players) {
        const size_t first = players.size(), end = std::min<size_t>(first + options.perRoom, options.players);
        while (players.size() < end) {
            players.push_back(std::make_unique<SimulatedPlayer>(options.server));
            players.back()->Connect(gameVersion);
        }
        WaitFor(players, [](SimulatedPlayer& player) { return player.IsInLobby() || player.CurrentRoom(); });
        SimulatedPlayer& host = *players[first];
        host.CreateRoom({.mostPlayers = options.perRoom});
        WaitFor(players, [&](SimulatedPlayer& player) { return &player != &host || player.CurrentRoom(); });
        for (size_t i = first + 1; i < end; ++i) players[i]->JoinRoom(host.CurrentRoom()->name);
        WaitFor(players, [&](SimulatedPlayer& player) {
            return player.CurrentRoom() && (&player != &host || player.CurrentRoom()->players.size() == end - first);
        });
    }
    std::printf("%d players are in\n", options.players);
    std::fflush(stdout);
    for (pollfd input{STDIN_FILENO, POLLIN, 0}; options.waits && poll(&input, 1, 2) == 0;)
        for (auto& player : players) player->Update();

    // 2. The battle.
    const double start = SteadySeconds(), half = start + options.seconds / 2, end = start + options.seconds;
    for (size_t i = 0; i < players.size(); ++i) {
        const double turn = std::fmod(double(i) * 0.618, 1);  // spread evenly, so that they don't all send at once
        players[i]->nextState = start + 0.1 * turn;
        players[i]->nextEvent = start + 0.5 * turn;
        players[i]->silent = int(i) < options.silent;
    }
    // In the second after the end, they only receive what was still on its way.
    for (double now = start; now < end + 1; now = SteadySeconds()) {
        for (auto& player : players) {
            if (player->silent && now > half) continue;
            player->Update();
            if (!player->CurrentRoom() || now > end) continue;
            if (now > player->nextState) {
                player->SendBattleState();
                player->nextState += 0.1;
            }
            if (now > player->nextEvent) {
                player->SendBattleEvent();
                player->nextEvent += 0.5;
                player->Update();  // sends it at once
            }
        }
        std::this_thread::sleep_for(std::chrono::milliseconds(1));  // checking so many sockets all the time costs more than the messages
    }

    // 3. The result.
    stateDelays.Print("states");
    eventDelays.Print("events");
    std::printf("dropped %d, seen leaving by others %d\n", broken, othersGone);
}
}

int main(int count, char** arguments) try {
    Options options;
    for (int i = 1; i + 1 < count; i += 2) {
        const std::string name = arguments[i], value = arguments[i + 1];
        const size_t colon = value.find(':');
        if (name == "--at" && colon != std::string::npos) {
            options.server.address = value.substr(0, colon);
            options.server.port = std::stoi(value.substr(colon + 1));
        } else if (name == "--key")
            options.server.key = value;
        else if (name == "--players")
            options.players = std::stoi(value);
        else if (name == "--per-room")
            options.perRoom = std::stoi(value);
        else if (name == "--silent")
            options.silent = std::stoi(value);
        else if (name == "--loss")
            options.link.loss = std::stod(value) / 100;
        else if (name == "--delay") {
            options.link.delay = std::stod(value) / 1000;
            options.link.moreAtMost = options.link.delay / 2;
        } else if (name == "--wait")
            options.waits = value == "yes";
        else if (name == "--seconds")
            options.seconds = std::stod(value);
        else
            throw std::runtime_error("unknown option " + name);
    }
    if (options.server.key.empty())
        throw std::runtime_error(
            "--at ADDRESS:PORT --key KEY [--players N] [--per-room N] [--seconds S] [--silent N] [--loss PERCENT] [--delay MS] [--wait "
            "yes]");
    std::optional<BadLink> link;
    if (options.link.loss > 0 || options.link.delay > 0) {
        link.emplace(options.server.address, options.server.port, options.link);
        options.server.address = "127.0.0.1";
        options.server.port = link->Port();
    }
    Play(options);
    return 0;
} catch (const std::exception& error) {
    std::fprintf(stderr, "roomplayers: %s\n", error.what());
    return 1;
}
