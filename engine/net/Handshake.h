#pragma once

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
    std::optional<Agreement> TakeAdmission(ByteView datagram) const;  // none: it is none for this caller. Throws BadBytes at an impostor

private:
    KeyPair keys;
    CryptoKey serverKey, ticket{};
};

// How much of a server's time strangers get. A flood of them must not cost the players theirs, nor keep other strangers out: so no address
// gets all of it, and several together leave some for one more. Whoever is passed over knocks again.
class Patience {
public:
    void Begin(double now);         // of a round
    bool HearFrom(uint32_t host);   // whether to open a datagram from there
    bool AdmitFrom(uint32_t host);  // whether to do what an admission costs, some fifty times as much

private:
    struct Used {
        int heard = 0, admitted = 0;
        bool isProven = false;  // somebody is there, with a ticket
    };
    Used all;  // in this turn
    std::unordered_map<uint32_t, Used> ofHost;
    double nextTurn = 0;
    double hosts = 0, provenHosts = 0;  // how many have lately come in a turn
};

// The server's part.
class Doorman {
public:
    struct Knock {
        CryptoKey caller;
        Bytes ticket;  // the datagram to answer with; empty: the knock had the right one
    };

    explicit Doorman(const CryptoKey& secret) : keys(secret) {}
    const CryptoKey& PublicKey() const { return keys.PublicKey(); }

    std::optional<Knock> Hear(ByteView datagram, UdpAddress from, double now) const;  // none: it is no knock
    Bytes Ticket(const CryptoKey& caller, UdpAddress address, double now) const;
    Agreement Admit(const CryptoKey& caller, uint16_t place, Bytes& admission) const;  // throws BadBytes for a worthless key

private:
    CryptoKey TicketFor(const CryptoKey& caller, UdpAddress address, double now) const;

    KeyPair keys;
    CryptoKey ticketKey = RandomKey();
};
