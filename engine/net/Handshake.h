#pragma once

#include <memory>
#include <mutex>
#include <optional>
#include <unordered_map>

#include "engine/net/Sealing.h"
#include "engine/net/UdpSocket.h"

// How a client and the server agree on the keys of a connection:
//  1. The client knocks with a fresh public key.
//  2. The server answers with a ticket and remembers nothing. So a client with a forged address gets no place, and no more bytes
//     than it sent.
//  3. The client knocks again, with the ticket.
//  4. The server admits it, with a fresh public key of its own.
// The connection's keys are derived from both fresh keys and the server's permanent key, which the client knows beforehand. So only that
// server can answer, and an old connection can't be replayed.
//
// A client's address may change, as when a phone leaves the house. When the server opens a datagram from a new address, it sends a ticket
// there. By knocking with that ticket, the client proves that it receives what is sent there. So nobody can direct the server's datagrams
// at somebody else.

enum class DatagramKind : uint8_t { Knock = 1, Ticket, Admission, Sealed };  // the first byte of each datagram

// The result of the handshake, on either side.
struct Agreement {
    uint16_t place;  // the client's index among the server's peers
    Sealer sealer;
    Opener opener;
};

// The client's side.
class Caller {
public:
    explicit Caller(const CryptoKey& serverKey) : serverKey(serverKey) {}

    Bytes Knock() const;
    bool TakeTicket(ByteView datagram);                               // false: it isn't a ticket for this caller
    std::optional<Agreement> TakeAdmission(ByteView datagram) const;  // none: it isn't for this caller. Throws BadBytes for an impostor

private:
    KeyPair keys;
    CryptoKey serverKey, ticket{};
};

// Limits how often a server does something for strangers in a turn, which is a tenth of a second. A flood of them must neither take the
// players' time nor keep other strangers out. So each address gets a share that leaves something for one more, and half of the turn is for
// addresses that haven't been served lately. When returning addresses want more than the other half, each of them has to pause for a while.
// A client that was refused tries again by itself.
class Patience {
public:
    Patience(int most, int mostOfHost) : most(most), mostOfHost(mostOfHost) {}

    void Begin(double now);    // call it in each round of the server's work; it begins a new turn when one is due
    bool With(uint32_t host);  // true: serve this address. It then counts as served

private:
    std::optional<double> LastTimeOf(uint32_t host) const;

    int most, mostOfHost;
    int used = 0, usedAgain = 0;  // served in this turn: in all, and the returning addresses among them
    std::unordered_map<uint32_t, int> usedByHost;
    double nextTurn = 0;
    double hosts = 0;                                      // addresses in a turn: the recent maximum, which falls slowly
    std::unordered_map<uint32_t, double> lately, earlier;  // addresses that were served, and when; `earlier` is forgotten next
    double nextMemory = 0;                                 // when `lately` becomes `earlier`
    double time = 0;                                       // when this turn began
    double rest = 0;                                       // seconds before a returning address is served again
};

// The server's side, for several threads at once.
class Doorman {
public:
    struct Knock {
        CryptoKey caller;
        Bytes ticket;  // the datagram to answer with; empty if the knock had the right ticket
    };

    explicit Doorman(const CryptoKey& secret);
    const CryptoKey& PublicKey() const { return keys.PublicKey(); }

    std::optional<Knock> Hear(ByteView datagram, UdpAddress from, double now) const;  // none: it isn't a knock
    Bytes Ticket(const CryptoKey& caller, UdpAddress address, double now) const;
    Agreement Admit(const CryptoKey& caller, uint16_t place, Bytes& admission) const;  // throws BadBytes for an unusable key

private:
    CryptoKey TicketFor(const CryptoKey& caller, UdpAddress address, double now) const;

    KeyPair keys;
    mutable std::mutex mutex;            // guards what follows
    const std::shared_ptr<void> cipher;  // makes the tickets, with a key that nobody else has
};
