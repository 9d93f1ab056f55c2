#include <sys/stat.h>

#include <cerrno>
#include <charconv>
#include <csignal>
#include <filesystem>
#include <fstream>

#include "engine/net/Digest.h"
#include "engine/net/JournalMarks.h"
#include "engine/net/ReadyNotice.h"
#include "engine/net/SealedHost.h"
#include "engine/net/SteadySeconds.h"
#include "rules/GameVersion.h"
#include "servers/roomserver/ListingSocket.h"
#include "servers/roomserver/RoomServer.h"

namespace {
constexpr int mostClients = 4096;        // about what one core serves
constexpr int places = mostClients + 1;  // RoomServer keeps one free for newcomers
constexpr double reportEvery = 600;      // seconds
constexpr double shortestRound = 0.001;  // seconds; waking up costs as much as several messages, so a round should find many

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

void HandleEvents(SealedHost& host, RoomServer& server) {
    while (const auto event = host.Next()) {
        switch (event->kind) {
            case SealedHost::Event::Opened:
                server.Opened(event->peer, event->host);
                break;
            case SealedHost::Event::Message:
                server.Received(event->peer, event->message, event->reliable);
                break;
            case SealedHost::Event::Closed:
                server.Closed(event->peer);
                break;
        }
    }
}

std::runtime_error FileError(const std::string& what, const std::filesystem::path& file) {
    return std::runtime_error(what + " " + file.string() + ": " + (errno ? std::strerror(errno) : "it is empty"));
}

// Games recognize the server by its key, so it must keep the same one when it restarts.
CryptoKey LastingSecret(const std::filesystem::path& folder) {
    const std::filesystem::path file = folder / "secret.key", unfinished = folder / "secret.key.new";
    if (!exists(file)) {
        umask(077);  // for good, because the key is the only file that this program writes
        create_directories(folder);
        errno = 0;
        if (!(std::ofstream(unfinished) << ToHex(RandomKey()) << std::endl)) throw FileError("can't write", unfinished);
        rename(unfinished, file);
        Log(warningMark + file.string() + " is a new key: games that were handed out with another one get into no battle");
    }
    std::string text;
    errno = 0;
    if (!(std::ifstream(file) >> text)) throw FileError("can't read", file);
    try {
        return KeyFromHex(text);
    } catch (const std::invalid_argument& error) {
        throw std::runtime_error(file.string() + " is damaged, restore it: " + error.what());
    }
}

void Serve(const std::string& address, int port, const CryptoKey& secret) {
    SealedHost host(address, port, places, secret);
    HostNetwork network(host);
    RoomServer server(network, places, Log);
    const ListingSocket listing(host.Port());
    Log("roomserver ready at " + address + ":" + std::to_string(host.Port()) + " key " + ToHex(host.PublicKey()));
    NotifyReady();

    // The service's clock starts with the server, above 0. It has to stay small, because the game narrows it to a float.
    const double start = SteadySeconds() - 1;
    double leaveBy = INFINITY, reportAt = SteadySeconds() + reportEvery, longestRound = 0;
    while (leaveBy == INFINITY || (server.ClientCount() > 0 && SteadySeconds() < leaveBy)) {
        const double round = SteadySeconds(), next = server.Tick(round - start);
        const bool moreWaits = host.Receive();
        HandleEvents(host, server);
        host.Flush();
        longestRound = std::max(longestRound, SteadySeconds() - round);
        if (round > reportAt) {
            Log(std::to_string(server.ClientCount()) + " players, " + std::to_string(server.RoomCount()) +
                " rooms; the slowest answer took " + std::to_string(std::lround(longestRound * 1000)) + " ms");
            reportAt = round + reportEvery;
            longestRound = 0;
        }
        if (!moreWaits) {
            std::this_thread::sleep_for(std::chrono::duration<double>(round + shortestRound - SteadySeconds()));
            host.Wait(next + start - SteadySeconds(), listing.File());
        }
        if (listing.Asked()) listing.Answer("key " + ToHex(host.PublicKey()) + "\n" + server.Listing());
        if (stopped && leaveBy == INFINITY) {
            server.Stop();
            leaveBy = SteadySeconds() + 1;  // time for the goodbyes to arrive
        }
    }
    Log("roomserver stopped");
}
}

int main(int count, char** arguments) {
    std::string address = "127.0.0.1", data;
    uint16_t port = 0;
    bool list = false, good = true;
    for (int i = 1; i < count; ++i) {
        const std::string argument = arguments[i];
        if (argument == "--list") {
            list = true;
        } else if (argument == "--port" && i + 1 < count) {
            const std::string_view value = arguments[++i];
            const auto [end, error] = std::from_chars(value.data(), value.data() + value.size(), port);
            if (error != std::errc() || *end) good = false;
        } else if (argument == "--address" && i + 1 < count) {
            address = arguments[++i];
        } else if (argument == "--data" && i + 1 < count) {
            data = arguments[++i];
        } else {
            good = false;
        }
    }
    if (!list && TellVersion("roomserver", count, arguments)) return 0;
    if (!good || (list && port == 0)) {
        return ShowUsage(
            "roomserver [--port N] [--address A]   relays battles; without a port it takes a free one\n"
            "           [--data FOLDER]            keeps its key there; without a folder each start has another\n"
            "roomserver --list --port N            tells that server's key, rooms and players\n",
            count, arguments);
    }
    if (list) {
        const ListingSocket::Result result = ListingSocket::Print(port);
        if (result == ListingSocket::Result::NoServer) std::fprintf(stderr, "no room server runs at port %d\n", port);
        if (result == ListingSocket::Result::Refused)
            std::fprintf(stderr, "the room server at port %d runs as another user: ask as that one, or as root\n", port);
        return result != ListingSocket::Result::Printed;
    }

    for (int signal : {SIGINT, SIGTERM}) std::signal(signal, [](int) { stopped = true; });
    try {
        Serve(address, port, data.empty() ? RandomKey() : LastingSecret(data));
    } catch (const std::exception& error) {
        std::fprintf(stderr, "%sroomserver: %s\n", errorMark, error.what());
        return 1;
    }
    return 0;
}
