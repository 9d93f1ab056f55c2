#pragma once

#include <deque>
#include <optional>

#include "engine/net/Sealing.h"

struct _ENetHost;
struct _ENetPeer;
struct _ENetPacket;

// One end of the network: a server with many peers, or a client with one. Reliable messages arrive in the order in which
// they were sent; the others may be lost or overtake each other. For one thread at a time.
class SealedHost {
public:
    struct Event {
        enum Kind { Opened, Message, Closed } kind;
        int peer;
        bool reliable;
        ByteView message;  // until the next call
    };

    // A server; port 0 takes a free one; throws std::runtime_error. Its public key follows from the secret.
    SealedHost(const std::string& address, int port, int mostPeers, const CryptoKey& secret = RandomKey());
    SealedHost(const std::string& address, int port, const CryptoKey& serverKey);  // a client, which begins to connect; the same
    ~SealedHost();
    SealedHost(const SealedHost&) = delete;

    int Port() const;
    const CryptoKey& PublicKey() const { return keys.PublicKey(); }

    std::optional<Event> Next();                    // sends what is due and takes what has come; none: nothing more for now
    void Wait(double seconds, int otherFile = -1);  // until something comes from the network or to this file

    // False: the message is too large for this way of sending, or the peer is not connected.
    bool Send(int peer, ByteView message, bool reliable);
    void Flush();

    void Close(int peer);  // when all that was sent has arrived; Closed follows
    void Drop(int peer);   // at once and without an event

    size_t WaitingBytes(int peer) const;  // sent, but not yet received by the other side
    int RoundTrip(int peer) const;        // milliseconds

private:
    struct Peer;

    void Prepare(_ENetPeer* peer);
    void DropStrangers();
    size_t MostToSend(bool reliable) const;
    std::optional<Event> Receive(int peer, ByteView data, bool reliable);
    void Agree(Peer& peer, const CryptoKey& theirs);
    void SendPlain(int peer, const CryptoKey& key);

    KeyPair keys;
    std::optional<CryptoKey> serverKey;  // a client's
    _ENetHost* host = nullptr;
    std::vector<Peer> peers;
    std::deque<std::pair<double, int>> strangers;  // since when, which peer: those that have sent no key yet
    _ENetPacket* received = nullptr;
    Bytes opened;
};
