#pragma once

#include <atomic>
#include <deque>
#include <mutex>
#include <thread>

#include "engine/net/Handshake.h"

// Where strangers knock at a server. It has a thread of its own, and a socket at the server's port that gets nothing else: so a flood of
// knocks takes neither the players' time nor the room that the system has for their datagrams, and there is an answer for every newcomer.
// Only who has answered a ticket comes further.
class Door {
public:
    struct Guest {
        UdpAddress address;
        CryptoKey key;
    };

    Door(const UdpSocket& players, const Doorman& doorman);  // throws std::runtime_error
    ~Door();

    std::optional<Guest> Next();            // who may come in; none while nobody waits
    int File() const { return bell.file; }  // readable while somebody waits

private:
    struct Bell {  // wakes the thread that waits for its file
        Bell();
        ~Bell();
        void Ring() const;
        void Silence() const;
        int file;
    };

    void Serve();
    void Answer(const UdpSocket::Datagram& datagram, double now);
    bool TakeTicket(uint32_t host);

    const Doorman& doorman;
    UdpSocket socket;
    Patience patience;                  // with those who have a ticket
    std::array<int, 4096> ticketsOf{};  // how many went to an address in this turn; several addresses may share a place
    double nextTurn = 0;
    Bell bell, closing;
    std::atomic<bool> isClosing = false;

    std::mutex mutex;  // guards what follows
    std::deque<Guest> guests;

    std::thread thread;
};
