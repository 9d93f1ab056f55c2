#include "engine/net/SealedHost.h"

#include <enet/enet.h>
#include <openssl/evp.h>
#include <poll.h>
#include <cassert>

#include "engine/net/RoomProtocol.h"
#include "engine/net/SteadySeconds.h"

// How two sides agree: each sends a fresh public key; the session's keys come from both and from the server's lasting
// key, which the client knows beforehand. So only that server can answer, and an old session can't be played again.
struct SealedHost::Peer {
    std::optional<KeyPair> keys;  // while they agree
    std::optional<Sealer> sealer;
    std::optional<Opener> opener;
    size_t waitingBytes = 0;

    void Clear() {
        keys.reset();
        sealer.reset();
        opener.reset();
    }
};

static constexpr size_t sealingSize = 20;

static ENetAddress AddressOf(const std::string& address, int port) {
    ENetAddress result{};
    if (port < 0 || port > 65535 || enet_address_set_host(&result, address.c_str()) != 0)
        throw std::runtime_error("no such address: " + address + ":" + std::to_string(port));
    result.port = static_cast<enet_uint16>(port);
    return result;
}

SealedHost::SealedHost(const std::string& address, int port, int mostPeers, const CryptoKey& secret) : keys(secret), peers(mostPeers) {
    assert(mostPeers > 0);
    const ENetAddress own = AddressOf(address, port);
    host = enet_host_create(&own, mostPeers, 1, 0, 0);
    if (!host) throw std::runtime_error("can't listen at " + address + ":" + std::to_string(port));
    host->maximumPacketSize = RoomLimits::fromClient + sealingSize;
    host->maximumWaitingData = 2 * RoomLimits::fromClient;  // of each peer, so thousands of them fill no memory
    for (ENetSocketOption option : {ENET_SOCKOPT_RCVBUF, ENET_SOCKOPT_SNDBUF}) enet_socket_set_option(host->socket, option, 4 << 20);
}

SealedHost::SealedHost(const std::string& address, int port, const CryptoKey& serverKey) : serverKey(serverKey), peers(1) {
    const ENetAddress server = AddressOf(address, port);
    host = enet_host_create(nullptr, 1, 1, 0, 0);
    if (!host || !enet_host_connect(host, &server, 1, 0)) {
        if (host) enet_host_destroy(host);
        throw std::runtime_error("can't open a connection to " + address);
    }
    host->maximumPacketSize = RoomLimits::fromServer + sealingSize;
}

SealedHost::~SealedHost() {
    if (received) enet_packet_destroy(received);
    enet_host_destroy(host);
}

int SealedHost::Port() const {
    return host->address.port;
}

std::optional<SealedHost::Event> SealedHost::Next() {
    if (received) enet_packet_destroy(std::exchange(received, nullptr));
    DropStrangers();
    ENetEvent event;
    while (enet_host_service(host, &event, 0) > 0) {
        const int peer = static_cast<int>(event.peer - host->peers);
        switch (event.type) {
            case ENET_EVENT_TYPE_CONNECT:
                Prepare(event.peer);
                if (serverKey)
                    SendPlain(peer, peers[peer].keys.emplace().PublicKey());
                else
                    strangers.push_back({SteadySeconds(), peer});
                break;
            case ENET_EVENT_TYPE_DISCONNECT: {
                const bool wasOpen = peers[peer].sealer.has_value();
                peers[peer].Clear();
                if (wasOpen || serverKey) return Event{Event::Closed, peer, true, {}};
                break;
            }
            case ENET_EVENT_TYPE_RECEIVE: {
                received = event.packet;
                const bool reliable = received->flags & ENET_PACKET_FLAG_RELIABLE;
                if (auto result = Receive(peer, {received->data, received->dataLength}, reliable)) return result;
                enet_packet_destroy(std::exchange(received, nullptr));
                break;
            }
            case ENET_EVENT_TYPE_NONE:
                break;
        }
    }
    return {};
}

void SealedHost::Prepare(_ENetPeer* peer) {
    // Never drop messages because the ping varies, and leave it to the owner to judge who is gone: the library's own
    // limits throw out living players on links that lose packets.
    enet_peer_throttle_configure(peer, 5000, ENET_PEER_PACKET_THROTTLE_SCALE, 0);
    enet_peer_timeout(peer, 1000, 30'000, 30'000);
}

// Whoever connects without agreeing on keys would hold a place for nothing.
void SealedHost::DropStrangers() {
    while (!strangers.empty() && SteadySeconds() - strangers.front().first > RoomLimits::silence) {
        const int peer = strangers.front().second;
        strangers.pop_front();
        if (!peers[peer].sealer) Drop(peer);
    }
}

std::optional<SealedHost::Event> SealedHost::Receive(int index, ByteView data, bool reliable) {
    Peer& peer = peers[index];
    if (peer.opener) {
        // Forged and repeated messages are dropped; on the reliable way nothing after them could be opened either.
        if (peer.opener->Open(data, reliable, opened)) return Event{Event::Message, index, reliable, opened};
        if (reliable) enet_peer_disconnect(&host->peers[index], 0);
        return {};
    }

    // The first message is the other side's key.
    CryptoKey theirs;
    if (data.size() != theirs.size() || !reliable || (serverKey && !peer.keys)) return {};
    std::copy(data.begin(), data.end(), theirs.begin());
    if (!serverKey) SendPlain(index, peer.keys.emplace().PublicKey());
    try {
        Agree(peer, theirs);
    } catch (const BadBytes&) {
        enet_peer_disconnect(&host->peers[index], 0);
        return {};
    }
    return Event{Event::Opened, index, true, {}};
}

void SealedHost::Agree(Peer& peer, const CryptoKey& theirs) {
    const CryptoKey& own = peer.keys->PublicKey();
    const CryptoKey fresh = peer.keys->Agree(theirs), lasting = serverKey ? peer.keys->Agree(*serverKey) : keys.Agree(theirs);

    Bytes all;
    for (const CryptoKey* key : {&fresh, &lasting, serverKey ? &own : &theirs, serverKey ? &theirs : &own})
        all.insert(all.end(), key->begin(), key->end());
    CryptoKey digest;
    EVP_Digest(all.data(), all.size(), digest.data(), nullptr, EVP_sha256(), nullptr);

    const ByteView toServer = ByteView(digest).first(16), toClient = ByteView(digest).last(16);
    peer.sealer.emplace(serverKey ? toServer : toClient);
    peer.opener.emplace(serverKey ? toClient : toServer);
    peer.keys.reset();
}

void SealedHost::SendPlain(int peer, const CryptoKey& key) {
    enet_peer_send(&host->peers[peer], 0, enet_packet_create(key.data(), key.size(), ENET_PACKET_FLAG_RELIABLE));
}

bool SealedHost::Send(int index, ByteView message, bool reliable) {
    assert(index >= 0 && index < std::ssize(peers));
    Peer& peer = peers[index];
    if (!peer.sealer || message.size() > MostToSend(reliable)) return false;

    // Unsequenced: a late packet with one player's states must not be thrown away because another's came first.
    const size_t size = peer.sealer->SealedSize(message.size(), reliable);
    ENetPacket* packet = enet_packet_create(nullptr, size, reliable ? ENET_PACKET_FLAG_RELIABLE : ENET_PACKET_FLAG_UNSEQUENCED);
    peer.sealer->Seal(message, reliable, packet->data);
    packet->userData = &peer;
    packet->freeCallback = [](ENetPacket* sent) { static_cast<Peer*>(sent->userData)->waitingBytes -= sent->dataLength; };
    peer.waitingBytes += size;
    if (enet_peer_send(&host->peers[index], 0, packet) == 0) return true;
    enet_packet_destroy(packet);
    return false;
}

size_t SealedHost::MostToSend(bool reliable) const {
    if (!reliable) return RoomLimits::unreliable;
    return serverKey ? RoomLimits::fromClient : RoomLimits::fromServer;
}

void SealedHost::Flush() {
    enet_host_flush(host);
}

void SealedHost::Wait(double seconds, int otherFile) {
    pollfd files[] = {{host->socket, POLLIN, 0}, {otherFile, POLLIN, 0}};
    poll(files, 2, static_cast<int>(std::ceil(std::max(seconds, 0.0) * 1000)));
}

void SealedHost::Close(int peer) {
    assert(peer >= 0 && peer < std::ssize(peers));
    enet_peer_disconnect_later(&host->peers[peer], 0);
}

void SealedHost::Drop(int peer) {
    assert(peer >= 0 && peer < std::ssize(peers));
    enet_peer_disconnect_now(&host->peers[peer], 0);
    peers[peer].Clear();
}

size_t SealedHost::WaitingBytes(int peer) const {
    assert(peer >= 0 && peer < std::ssize(peers));
    return peers[peer].waitingBytes;
}
int SealedHost::RoundTrip(int peer) const {
    assert(peer >= 0 && peer < std::ssize(peers));
    return static_cast<int>(host->peers[peer].roundTripTime);
}
