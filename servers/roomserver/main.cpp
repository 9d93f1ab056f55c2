#include <csignal>

#include "engine/net/Digest.h"
#include "engine/net/SealedHost.h"
#include "engine/net/SteadySeconds.h"
#include "servers/roomserver/ListingSocket.h"
#include "servers/roomserver/RoomServer.h"

namespace {
constexpr int mostClients = 4095;        // as many as one host can take
constexpr double shortestRound = 0.003;  // each round looks at all clients, so it should find several messages

volatile std::sig_atomic_t stopped = false;

struct HostNetwork : RoomServer::Network {
    SealedHost& host;
    explicit HostNetwork(SealedHost& host) : host(host) {}
    void Send(int peer, ByteView message, bool reliable) override { host.Send(peer, message, reliable); }
    void Close(int peer) override { host.Close(peer); }
    void Drop(int peer) override { host.Drop(peer); }
    size_t WaitingBytes(int peer) const override { return host.WaitingBytes(peer); }
};

void Log(const std::string& line) {
    std::printf("%s\n", line.c_str());
    std::fflush(stdout);
}

// Everything that has come, though never so much that other work waits long. False: there is more.
bool HandleEvents(SealedHost& host, RoomServer& server) {
    for (int i = 0; i < 500; ++i) {
        const auto event = host.Next();
        if (!event) return true;
        switch (event->kind) {
            case SealedHost::Event::Opened:
                server.Opened(event->peer);
                break;
            case SealedHost::Event::Message:
                server.Received(event->peer, event->message, event->reliable);
                break;
            case SealedHost::Event::Closed:
                server.Closed(event->peer);
                break;
        }
    }
    return false;
}

void Serve(const std::string& address, int port) {
    SealedHost host(address, port, mostClients);
    HostNetwork network(host);
    RoomServer server(network, mostClients, Log);
    const ListingSocket listing(host.Port());
    Log("roomserver ready at " + address + ":" + std::to_string(host.Port()) + " key " + ToHex(host.PublicKey()));

    // The service's clock starts with the server, above 0, and stays small: the game narrows it to a float.
    const double start = SteadySeconds() - 1;
    double leaveBy = INFINITY;
    while (leaveBy == INFINITY || (server.ClientCount() > 0 && SteadySeconds() < leaveBy)) {
        const double round = SteadySeconds(), next = server.Tick(round - start);
        if (HandleEvents(host, server)) {
            host.Flush();
            std::this_thread::sleep_for(std::chrono::duration<double>(round + shortestRound - SteadySeconds()));
            host.Wait(next + start - SteadySeconds(), listing.File());
        }
        if (listing.Asked()) listing.Answer(server.Listing());
        if (stopped && leaveBy == INFINITY) {
            server.Stop();
            leaveBy = SteadySeconds() + 1;  // for the goodbyes to arrive
        }
    }
    Log("roomserver stopped");
}
}

int main(int count, char** arguments) {
    std::string address = "127.0.0.1";
    int port = 0;
    bool list = false, good = true;
    for (int i = 1; i < count; ++i) {
        const std::string argument = arguments[i];
        if (argument == "--list")
            list = true;
        else if (argument == "--port" && i + 1 < count)
            port = std::atoi(arguments[++i]);
        else if (argument == "--address" && i + 1 < count)
            address = arguments[++i];
        else
            good = false;
    }
    if (!good || (list && port == 0)) {
        std::fprintf(stderr,
                     "roomserver [--port N] [--address A]   relays battles; without a port it takes a free one\n"
                     "roomserver --list --port N            lists the rooms and players of the server at that port\n");
        return 2;
    }
    if (list) {
        if (ListingSocket::Print(port)) return 0;
        std::fprintf(stderr, "no room server of yours runs at port %d\n", port);
        return 1;
    }

    for (int signal : {SIGINT, SIGTERM}) std::signal(signal, [](int) { stopped = true; });
    try {
        Serve(address, port);
    } catch (const std::exception& error) {
        std::fprintf(stderr, "roomserver: %s\n", error.what());
        return 1;
    }
    return 0;
}
