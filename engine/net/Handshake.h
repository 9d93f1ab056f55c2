#pragma once

#include <memory>
#include <mutex>
#include <optional>
#include <unordered_map>

#include "engine/net/Sealing.h"
#include "engine/net/UdpSocket.h"

// How a client and the server agree on the keys of a connection.
//  1. The client knocks with a fresh public key.
//  2. The server answers with a ticket and remembers nothing: who forges his address gets no place, and no more bytes than he sent.
//  3. The client knocks again, with the ticket.
//  4. The server admits it, with a fresh public key of its own.
// The connection's keys come from both and from the server's lasting key, which the client knows beforehand. So only that server can
// answer, and an old connection can't be played again.
//
// A client may come to another address: a phone leaves the house. When the server opens a datagram from there, it sends a ticket, and the
// client's knock with that proves that it hears what goes there. So nobody can turn what he is sent against somebody else.

enum class DatagramKind : uint8_t { Knock = 1, Ticket, Admission, Sealed };  // the first byte

// What both have in the end.
struct Agreement {
    uint16_t place;  // the client's among the server's peers
    Sealer sealer;
    Opener opener;
};

// The client's part.
class Caller {
public:
    explicit Caller(const CryptoKey& serverKey) : serverKey(serverKey) {}

    Bytes Knock() const;
    bool TakeTicket(ByteView datagram);                               // true: it is one for this caller
    std::optional<Agreement> TakeAdmission(ByteView datagram) const;  // none: it isn't for this caller. Throws BadBytes at an impostor

private:
    KeyPair keys;
    CryptoKey serverKey, ticket{};
};

// Limits how often a server does something for strangers in a turn, which is a tenth of a second. A flood of them must neither take the
// players' time nor keep other strangers out. So each address gets a share that leaves something for one more, and half of the turn is for
// addresses that have had nothing lately. When those that come again want more than the other half, each of them must rest for a while.
// Whoever is refused tries again by himself.
class Patience {
public:
    Patience(int most, int mostOfHost) : most(most), mostOfHost(mostOfHost) {}

    void Begin(double now);    // of a round of the server's work, which may begin a new turn
    bool With(uint32_t host);  // true: do it for this address. It counts as done

private:
    std::optional<double> LastTimeOf(uint32_t host) const;

    int most, mostOfHost;
    int used = 0, usedAgain = 0;  // in this turn; by those who had something lately
    std::unordered_map<uint32_t, int> usedByHost;
    double nextTurn = 0;
    double hosts = 0;                                      // how many have lately come in a turn
    std::unordered_map<uint32_t, double> lately, earlier;  // who had something, and when; the second is forgotten next
    double nextMemory = 0;                                 // when `lately` becomes `earlier`
    double time = 0;                                       // when this turn began
    double rest = 0;                                       // seconds before an address may have something again
};

// The server's part, for several threads at once.
class Doorman {
public:
    struct Knock {
        CryptoKey caller;
        Bytes ticket;  // the datagram to answer with; empty: the knock had the right one
    };

    explicit Doorman(const CryptoKey& secret);
    const CryptoKey& PublicKey() const { return keys.PublicKey(); }

    std::optional<Knock> Hear(ByteView datagram, UdpAddress from, double now) const;  // none: it is no knock
    Bytes Ticket(const CryptoKey& caller, UdpAddress address, double now) const;
    Agreement Admit(const CryptoKey& caller, uint16_t place, Bytes& admission) const;  // throws BadBytes for a worthless key

private:
    CryptoKey TicketFor(const CryptoKey& caller, UdpAddress address, double now) const;

    KeyPair keys;
    mutable std::mutex mutex;            // guards what follows
    const std::shared_ptr<void> cipher;  // of the tickets, with a key that nobody else has
};
