#pragma once

#include <atomic>
#include <deque>
#include <mutex>
#include <thread>

#include "engine/net/Handshake.h"

// Answers strangers who want to connect to a server. It has its own thread, and its own socket on the server's port, so a flood of them
// takes neither the players' time nor space in their socket's buffer, and every newcomer gets an answer. Only clients that have returned a
// ticket are let through to the server.
class Door {
public:
    struct Guest {
        UdpAddress address;
        CryptoKey key;
    };

    Door(const UdpSocket& players, const Doorman& doorman);  // throws std::runtime_error
    ~Door();

    std::optional<Guest> Next();            // the next client to admit; none if nobody is waiting
    int File() const { return bell.file; }  // readable while somebody is waiting

private:
    struct Bell {  // wakes the thread that polls its file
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
    Patience patience;                  // with clients that have a ticket
    std::array<int, 4096> ticketsOf{};  // tickets sent to each address in this tenth of a second; several may share an entry
    double nextTurn = 0;
    Bell bell, closing;
    std::atomic<bool> isClosing = false;

    std::mutex mutex;  // guards what follows
    std::deque<Guest> guests;

    std::thread thread;
};
