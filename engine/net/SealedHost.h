#pragma once

#include <map>

#include "engine/net/Door.h"

// One end of the network: a server with many peers, or a client with one. Reliable messages arrive in the order in which they were sent;
// the others may be lost or reordered. A silent peer stays connected until the owner of this object drops it. Not thread-safe.
//
// In each round the owner calls Receive, then Next until it returns none, then Flush and Wait. All that a peer is sent in one round shares
// its datagrams.
class SealedHost {
public:
    struct Event {
        enum Kind { Opened, Message, Closed } kind;
        int peer;
        bool reliable = true;
        ByteView message;   // valid until the next call of Next
        uint32_t host = 0;  // for Opened, on a server: the peer's address
    };

    // A server. Port 0 takes a free one. The public key is derived from the secret. Throws std::runtime_error.
    SealedHost(const std::string& address, int port, int mostPeers, const CryptoKey& secret = RandomKey());
    // A client, which begins to connect. Its only peer, the server, is number 0. Throws std::runtime_error.
    SealedHost(UdpAddress server, const CryptoKey& serverKey);
    ~SealedHost();  // drops all peers

    int Port() const { return socket.Port(); }
    const CryptoKey& PublicKey() const { return doorman.value().PublicKey(); }  // on a server

    bool Receive();               // reads what has arrived, but never so much that other work has to wait for long. True: there may be more
    std::optional<Event> Next();  // the next event from what has arrived
    void Flush();                 // sends everything that is due
    void Wait(double seconds, int otherFile = -1) const;  // until something is due, or arrives from the network or at this file

    // Returns false if the message is too large for this way of sending, or the peer isn't connected.
    bool Send(int peer, ByteView message, bool reliable);
    size_t WaitingBytes(int peer) const;  // sent reliably, but not yet confirmed by the peer

    void Close(int peer);  // once everything that was sent has arrived; Closed follows
    void Drop(int peer);   // at once and without an event

private:
    struct Peer;

    Peer* Find(int peer) const;
    std::optional<Event> HearAsCaller(ByteView datagram);
    std::optional<Event> Admit(const Door::Guest& guest);
    std::optional<Event> HearSealed(ByteView datagram, UdpAddress from);
    void AskWhetherAt(UdpAddress address, int peer);
    std::optional<Event> NextMessage();
    std::optional<Event> NextClosed();
    Event End(int peer);
    void Forget(int peer);
    void SendSealed(Peer& peer, ByteView plain);

    UdpSocket socket;
    const size_t mostToSend, mostToReceive;  // bytes of a reliable message
    std::optional<Doorman> doorman;          // on a server: agrees on keys with newcomers
    std::optional<Door> door;                // on a server: answers strangers on its own thread, and names those to admit
    std::optional<Caller> caller;            // on a client: knocks until it is admitted
    UdpAddress server;

    // How many datagrams that seem to come from a peer's new address are opened in a tenth of a second: in all, and for one address.
    // Opening that many takes a tenth of that time.
    Patience patience{3000, 400};

    std::vector<std::unique_ptr<Peer>> peers;
    std::vector<double> due;   // when each peer has something to send; apart from the peers, so that scanning thousands is fast
    std::vector<int> closing;  // peers that leave once they have confirmed everything
    std::map<std::pair<UdpAddress, CryptoKey>, int> callers;  // on a server: its peers, by the addresses and keys with which they may knock
    int speaker = -1;                                         // the peer whose datagram is being read
    double receivedAt = 0;
    Bytes opened, written, sealed;  // the current datagrams; members, to reuse their memory
};
