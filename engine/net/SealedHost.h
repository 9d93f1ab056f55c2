#pragma once

#include <map>

#include "engine/net/Door.h"

// One end of the network: a server with many peers, or a client with one. Reliable messages arrive in the order in which they were sent;
// the others may be lost or overtake each other. It doesn't end the connection of a peer who falls silent: its owner must. For one thread
// at a time.
//
// A round of its owner's is Receive, Next until there is none, Flush and Wait. What a peer is sent in one round shares its datagrams.
class SealedHost {
public:
    struct Event {
        enum Kind { Opened, Message, Closed } kind;
        int peer;
        bool reliable = true;
        ByteView message;   // until the next call of Next
        uint32_t host = 0;  // of Opened: a server's peer's address
    };

    // A server; port 0 takes a free one; throws std::runtime_error. Its public key follows from the secret.
    SealedHost(const std::string& address, int port, int mostPeers, const CryptoKey& secret = RandomKey());
    // A client, which begins to connect. Its only peer, the server, is number 0. Throws the same.
    SealedHost(UdpAddress server, const CryptoKey& serverKey);
    ~SealedHost();  // drops all peers

    int Port() const { return socket.Port(); }
    const CryptoKey& PublicKey() const { return doorman.value().PublicKey(); }  // a server's

    bool Receive();               // takes what has come, though never so much that other work waits long. True: there may be more
    std::optional<Event> Next();  // one thing after the other of what has come
    void Flush();                 // sends all that is due
    void Wait(double seconds, int otherFile = -1) const;  // until something is due, or comes from the network or to this file

    // False: the message is too large for this way of sending, or the peer is not connected.
    bool Send(int peer, ByteView message, bool reliable);
    size_t WaitingBytes(int peer) const;  // sent reliably, but not yet confirmed by the other side

    void Close(int peer);  // when all that was sent has arrived; Closed follows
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
    std::optional<Doorman> doorman;          // a server's: agrees on keys with those who come
    std::optional<Door> door;                // a server's: answers knocks, on a thread of its own, and tells who may come in
    std::optional<Caller> caller;            // a client's: knocks until it is let in
    UdpAddress server;

    // How many datagrams that seem to come from a peer's new address are opened in a tenth of a second: in all, and from one address. To
    // open them all takes a tenth of that time.
    Patience patience{3000, 400};

    std::vector<std::unique_ptr<Peer>> peers;
    std::vector<double> due;   // when each has something to send. Apart from the peers, so that a look at thousands is quick
    std::vector<int> closing;  // they go when they have confirmed all
    std::map<std::pair<UdpAddress, CryptoKey>, int> callers;  // a server's peers, by the addresses and keys with which they may knock
    int speaker = -1;                                         // whose datagram is being read
    double receivedAt = 0;
    Bytes opened, written, sealed;  // the datagrams at hand, kept for their memory
};
