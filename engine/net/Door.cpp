#include "engine/net/Door.h"

#include <sys/eventfd.h>
#include <unistd.h>

#include "engine/net/SteadySeconds.h"

namespace {
constexpr size_t batchSize = 256;     // datagrams
constexpr double longestWait = 3600;  // seconds

// The most that strangers get in a turn. Tickets are limited for each address, because a stranger may have forged it to flood somebody
// else. All admissions together cost the players' thread a tenth of its time, and let thousands back in soon after a server's restart.
constexpr double turn = 0.1;  // seconds, the same as a turn of Patience
constexpr int mostTickets = 400, mostAdmitted = 100, mostAdmittedOfHost = 50;
}

Door::Bell::Bell() : file(eventfd(0, EFD_NONBLOCK | EFD_CLOEXEC)) {
    if (file < 0) throw std::runtime_error("no event can be waited for");
}

Door::Bell::~Bell() {
    close(file);
}

void Door::Bell::Ring() const {
    eventfd_write(file, 1);
}

void Door::Bell::Silence() const {
    eventfd_t rings;
    eventfd_read(file, &rings);
}

Door::Door(const UdpSocket& players, const Doorman& doorman)
    : doorman(doorman),
      socket(players, /*firstByteThere=*/uint8_t(DatagramKind::Sealed), batchSize),  // all other datagrams come here
      patience(mostAdmitted, mostAdmittedOfHost),
      thread([this] { Serve(); }) {}

Door::~Door() {
    isClosing = true;
    closing.Ring();
    thread.join();
}

void Door::Serve() {
    while (!isClosing) {
        const bool moreWaits = socket.Receive();
        const double now = SteadySeconds();
        patience.Begin(now);
        if (now >= nextTurn) {
            ticketsOf = {};
            nextTurn = now + turn;
        }
        while (const auto datagram = socket.Next()) Answer(*datagram, now);
        socket.Flush();
        if (!moreWaits) socket.Wait(longestWait, closing.file);
    }
}

void Door::Answer(const UdpSocket::Datagram& datagram, double now) {
    const auto& [from, bytes] = datagram;
    const auto knock = doorman.Hear(bytes, from, now);
    if (!knock) return;

    // 1. A client without the right ticket gets one.
    if (!knock->ticket.empty()) {
        if (TakeTicket(from.host)) socket.Send(from, knock->ticket);
        return;
    }

    // 2. A client with the right ticket waits for the players' thread, which admits it.
    if (!patience.With(from.host)) return;
    std::lock_guard lock(mutex);
    guests.push_back({from, knock->caller});
    bell.Ring();
}

bool Door::TakeTicket(uint32_t host) {
    constexpr uint32_t spread = 2654435761;  // uses all 4096 entries, even for addresses that differ in few bits
    return ticketsOf[host * spread >> 20]++ < mostTickets;
}

std::optional<Door::Guest> Door::Next() {
    std::lock_guard lock(mutex);
    if (guests.empty()) return {};
    const Guest guest = guests.front();
    guests.pop_front();
    if (guests.empty()) bell.Silence();
    return guest;
}
