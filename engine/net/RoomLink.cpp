#include "engine/net/RoomLink.h"

#include <sys/eventfd.h>
#include <unistd.h>

#include <algorithm>
#include <future>
#include <utility>

#include "engine/net/SteadySeconds.h"

namespace {
constexpr int server = 0;                               // the only peer that a client's SealedHost has
constexpr double patience = 13;                         // seconds without an answer after which connecting has failed
constexpr double farewell = 0.5;                        // seconds at most for the last messages to arrive
constexpr double pingWhenQuiet = 0.25, pingAlways = 2;  // seconds between pings: while little else travels, and at any time
}

RoomLink::RoomLink(std::string address, int port, std::string serverKey, Bytes greeting, bool ownThread)
    : address(std::move(address)),
      serverKey(std::move(serverKey)),
      port(port),
      greeting(std::move(greeting)),
      wakeFile(eventfd(0, EFD_NONBLOCK | EFD_CLOEXEC)) {
    if (ownThread) thread = std::thread(&RoomLink::Run, this);
}

RoomLink::~RoomLink() {
    Close();
    if (thread.joinable()) thread.join();
    close(wakeFile);
}

void RoomLink::Send(Bytes message, bool reliable) {
    {
        std::lock_guard lock(mutex);
        outgoing.push_back({std::move(message), reliable});
    }
    eventfd_write(wakeFile, 1);
}

RoomLink::News RoomLink::Take() {
    if (!thread.joinable()) Step();
    std::lock_guard lock(mutex);
    return {std::exchange(news.messages, {}), news.end};
}

void RoomLink::Close() {
    closing = true;
    eventfd_write(wakeFile, 1);
}

void RoomLink::Run() {
    while (!finished) {
        Step();
        if (!host) continue;
        host->Wait(0.02, wakeFile);
        eventfd_t count;
        eventfd_read(wakeFile, &count);
    }
}

void RoomLink::Step() {
    if (finished) return;
    try {
        // 1. Connect.
        if (!host) {
            started = SteadySeconds();
            host.emplace(LookUpServer(), KeyFromHex(serverKey));
        }

        // 2. Exchange messages.
        for (bool moreWaits = true; moreWaits && !ended;) {
            moreWaits = host->Receive();
            HandleEvents();
        }
        SendQueued();
        const double now = SteadySeconds();
        KeepInTouch(now);

        // 3. Close. The last messages get a little time to arrive.
        if (closing && !IsLeaving()) {
            SendQueued();  // messages queued before Close, but after step 2
            leaveBy = welcomed ? now + farewell : now;
            host->Close(server);
        }
        host->Flush();
        if (!ended && now < leaveBy) return;
    } catch (const std::exception&) {  // no such address, or no valid key
        End(DisconnectCause::ServerUnreachable);
    }
    host.reset();
    finished = true;
}

// Without a network, a look-up takes up to half a minute and can't be cancelled. So it has its own thread, and once the link is closed
// nobody waits for that, not even the end of the program.
UdpAddress RoomLink::LookUpServer() const {
    std::packaged_task<UdpAddress()> lookUp([name = address, port = port] { return UdpAddress::Of(name, port); });
    auto found = lookUp.get_future();
    std::thread(std::move(lookUp)).detach();
    while (found.wait_for(std::chrono::milliseconds(20)) != std::future_status::ready)
        if (closing) throw std::runtime_error("closed before its server was found");
    return found.get();
}

void RoomLink::HandleEvents() {
    while (auto event = host->Next()) {
        const double now = lastHeard = SteadySeconds();
        if (event->kind == SealedHost::Event::Opened) {
            greeted = now;
            host->Send(server, greeting, /*reliable=*/true);
            continue;
        }
        // A player who doesn't need the server plays on until they leave, whatever has become of it.
        const bool playsOn = longestSilence == INFINITY && !IsLeaving();
        if (event->kind == SealedHost::Event::Closed && playsOn) continue;
        if (event->kind == SealedHost::Event::Closed) return End(welcomed ? DisconnectCause::TimedOut : DisconnectCause::ServerUnreachable);

        // Set the clock before anybody learns that the connection stands.
        ByteReader from(event->message);
        // An empty message counts as a type that isn't handled here.
        const auto type = event->message.empty() ? ToClient::States : static_cast<ToClient>(from.Byte());
        if (type == ToClient::Pong && from.Rest().size() == 16) {
            const double sent = from.Double();
            SetClock(sent, from.Double(), now);
            continue;
        }
        if (type == ToClient::Goodbye && playsOn && event->message.back() == uint8_t(DisconnectCause::ServerStopped)) continue;
        if (type == ToClient::Welcome && from.Rest().size() == 8) {
            SetClock(greeted, from.Double(), now);
            welcomed = true;
        }
        std::lock_guard lock(mutex);
        news.messages.push_back({Bytes(event->message.begin(), event->message.end()), event->reliable});
    }
}

void RoomLink::SendQueued() {
    if (!welcomed) return;
    std::vector<Message> messages;
    {
        std::lock_guard lock(mutex);
        messages.swap(outgoing);
    }
    for (const Message& message : messages) host->Send(server, message.bytes, message.reliable);
    if (!messages.empty()) lastSent = SteadySeconds();
}

void RoomLink::KeepInTouch(double now) {
    if (ended || IsLeaving()) return;
    if (now > endTime) return End(DisconnectCause::InBackground);
    if (!welcomed) {
        // Count from the server's last message, because on a slow connection the greeting takes time, too.
        if (now - std::max(started, lastHeard) > patience) End(DisconnectCause::ServerUnreachable);
        return;
    }
    if (now - lastHeard > longestSilence) return End(DisconnectCause::TimedOut);

    // A ping goes when the time is asked for, every `pingAlways`, and every `pingWhenQuiet` while one side has nothing else to say. While
    // states flow both ways, only the clock needs pings.
    const double quiet = now - std::min(lastSent, lastHeard), sincePing = now - lastPing;
    if (!askForTime.exchange(false) && sincePing < pingAlways && (quiet < pingWhenQuiet || sincePing < pingWhenQuiet)) return;
    Bytes ping;
    ByteWriter to(ping);
    to.Byte(uint8_t(ToServer::Ping));
    to.Double(now);
    host->Send(server, ping, /*reliable=*/false);
    lastPing = now;
}

void RoomLink::SetClock(double sent, double serverTime, double now) {
    const double trip = now - sent;
    if (!(trip >= 0 && trip < 60) || !std::isfinite(serverTime)) return;
    // The shortest of the last trips counts: a longer one may only mean that this device stood still for a moment.
    trips[nextTrip++ % trips.size()] = trip;
    roundTrip = int(std::lround(std::ranges::min(trips) * 1000));
    clock.Hear(sent, serverTime, now);
    clockOffset = clock.Offset();
}

void RoomLink::End(DisconnectCause cause) {
    ended = true;
    std::lock_guard lock(mutex);
    if (news.end == DisconnectCause::None) news.end = cause;
}
