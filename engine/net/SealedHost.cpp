#include "engine/net/SealedHost.h"

#include <algorithm>
#include <cassert>
#include <utility>

#include "engine/net/Conversation.h"
#include "engine/net/RoomProtocol.h"
#include "engine/net/SteadySeconds.h"

// After the handshake, a datagram holds its kind, the client's place, and what the conversation wrote, encrypted. An empty one is the
// sender's last.
namespace {
constexpr size_t headSize = 3;  // bytes: kind and place
static_assert(headSize + Sealer::addedBytes + Conversation::mostInDatagram <= UdpSocket::mostBytes);
static_assert(RoomLimits::unreliable <= Conversation::mostUnreliable);

constexpr size_t serversBatch = 256, clientsBatch = 8;            // datagrams
constexpr double knockEvery = 0.25;                               // seconds
constexpr double mostDatagrams = 4000, datagramsPerSecond = 400;  // for each peer: some ten times what a player sends
constexpr int lastWords = 3;  // copies of the last datagram, which nobody confirms; if all get lost, the other side must notice the silence
}

struct SealedHost::Peer {
    UdpAddress address;
    Agreement agreement;
    Conversation conversation;
    bool isClosing = false;

    // Only on a server.
    CryptoKey caller{};     // the key with which the peer knocks
    Bytes admission;        // kept until the peer speaks: if it got lost, the peer knocks again
    UdpAddress newAddress;  // the peer was heard from there, but hasn't proved yet that it receives what is sent there
    double mayStillSend = mostDatagrams, heardAt = 0;
};

SealedHost::SealedHost(const std::string& address, int port, int mostPeers, const CryptoKey& secret)
    : socket(UdpAddress::Of(address, port), serversBatch),
      mostToSend(RoomLimits::fromServer),
      mostToReceive(RoomLimits::fromClient),
      doorman(std::in_place, secret),
      door(std::in_place, socket, *doorman),
      peers(mostPeers),
      due(mostPeers, INFINITY) {
    assert(mostPeers > 0 && mostPeers <= UINT16_MAX);
}

SealedHost::SealedHost(UdpAddress server, const CryptoKey& serverKey)
    : socket({}, clientsBatch),
      mostToSend(RoomLimits::fromClient),
      mostToReceive(RoomLimits::fromServer),
      caller(std::in_place, serverKey),
      server(server),
      peers(1),
      due(1, 0) {}

SealedHost::~SealedHost() {
    for (int peer = 0; peer < std::ssize(peers); ++peer) Drop(peer);
}

SealedHost::Peer* SealedHost::Find(int peer) const {
    assert(peer >= 0 && peer < std::ssize(peers));
    return peers[peer].get();
}

// ---- Receiving

bool SealedHost::Receive() {
    receivedAt = SteadySeconds();
    patience.Begin(receivedAt);
    return socket.Receive();
}

std::optional<SealedHost::Event> SealedHost::Next() {
    while (true) {
        if (const auto event = NextMessage()) return event;
        std::optional<Event> event;
        if (const auto datagram = socket.Next()) {
            const auto& [from, bytes] = *datagram;
            const bool isSealed = bytes.size() > headSize && bytes[0] == uint8_t(DatagramKind::Sealed);
            event = isSealed ? HearSealed(bytes, from) : HearAsCaller(bytes);
        } else if (const auto guest = door ? door->Next() : std::nullopt) {
            event = Admit(*guest);
        } else {
            return NextClosed();
        }
        if (event) return event;
    }
}

std::optional<SealedHost::Event> SealedHost::HearAsCaller(ByteView datagram) try {
    if (!caller) return {};
    if (caller->TakeTicket(datagram)) {  // one also comes later, when the server checks whether this address is the client's
        socket.Send(server, caller->Knock());
        if (!peers[0]) due[0] = receivedAt + knockEvery;
        return {};
    }
    auto agreement = peers[0] ? std::nullopt : caller->TakeAdmission(datagram);
    if (!agreement) return {};
    peers[0] = std::make_unique<Peer>(server, std::move(*agreement), Conversation(mostToReceive));
    due[0] = INFINITY;
    return Event{Event::Opened, 0};
} catch (const BadBytes&) {
    return End(0);
}

std::optional<SealedHost::Event> SealedHost::Admit(const Door::Guest& guest) try {
    // 1. A known peer gets its admission again if that was lost, or has just proved that it is at a new address.
    const auto& [from, key] = guest;
    if (const auto known = callers.find({from, key}); known != callers.end()) {
        Peer& peer = *Find(known->second);
        if (peer.address != from) {
            callers.erase({peer.address, peer.caller});
            peer.address = from;
        } else if (!peer.admission.empty()) {
            socket.Send(from, peer.admission);
        }
        return {};
    }

    // 2. A new peer gets a place, if one is free.
    const auto free = std::ranges::find_if(peers, [](auto& peer) { return !peer; });
    if (free == peers.end()) return {};
    const auto place = uint16_t(free - peers.begin());
    Bytes admission;
    Agreement agreement = doorman->Admit(key, place, admission);
    socket.Send(from, admission);
    *free = std::make_unique<Peer>(from, std::move(agreement), Conversation(mostToReceive), /*isClosing=*/false, key, std::move(admission),
                                   from);
    callers[{from, key}] = place;
    return Event{.kind = Event::Opened, .peer = place, .host = from.host};
} catch (const BadBytes&) {
    return {};
}

// Forged or repeated datagrams change nothing. A genuine one that breaks the rules ends its connection.
std::optional<SealedHost::Event> SealedHost::HearSealed(ByteView datagram, UdpAddress from) {
    const int index = doorman ? ByteReader(datagram.subspan(1)).UInt16() : 0;
    Peer* peer = index < std::ssize(peers) ? Find(index) : nullptr;
    if (!peer) return {};

    // 1. Is it from this peer? A server's peer may have a new address by now.
    const bool isElsewhere = peer->address != from;
    if (isElsewhere && (!doorman || !patience.With(from.host))) return {};
    if (!peer->agreement.opener.Open(datagram.subspan(headSize), opened)) return {};
    if (isElsewhere && peer->agreement.opener.WasNewest()) AskWhetherAt(from, index);
    peer->admission.clear();

    // 2. Nobody may flood the server, not even with invalid messages.
    peer->mayStillSend = std::min(mostDatagrams, peer->mayStillSend + (receivedAt - peer->heardAt) * datagramsPerSecond) - 1;
    peer->heardAt = receivedAt;
    if (doorman && peer->mayStillSend < 0) return End(index);

    // 3. Read what it says.
    if (opened.empty()) {
        Forget(index);  // the peer is gone, and needs no last datagram
        return End(index);
    }
    try {
        peer->conversation.Read(opened, receivedAt);
    } catch (const BadBytes&) {
        return End(index);
    }
    due[index] = peer->conversation.Due();
    speaker = index;
    return {};
}

// A peer seems to be at a new address, so a ticket goes there. When the peer knocks with it, Admit sends everything to that address
// from then on.
void SealedHost::AskWhetherAt(UdpAddress address, int index) {
    Peer& peer = *Find(index);
    if (peer.newAddress != peer.address) callers.erase({peer.newAddress, peer.caller});
    peer.newAddress = address;
    callers[{address, peer.caller}] = index;
    socket.Send(address, doorman->Ticket(peer.caller, address, receivedAt));
}

std::optional<SealedHost::Event> SealedHost::NextMessage() try {
    if (speaker < 0) return {};
    if (const auto message = Find(speaker)->conversation.Next()) return Event{Event::Message, speaker, message->reliable, message->bytes};
    speaker = -1;
    return {};
} catch (const BadBytes&) {
    return End(speaker);
}

// ---- Sending

bool SealedHost::Send(int index, ByteView message, bool reliable) {
    Peer* peer = Find(index);
    if (!peer || peer->isClosing || message.size() > (reliable ? mostToSend : RoomLimits::unreliable)) return false;
    peer->conversation.Send(message, reliable);
    due[index] = peer->conversation.Due();
    return true;
}

size_t SealedHost::WaitingBytes(int index) const {
    const Peer* peer = Find(index);
    return peer ? peer->conversation.WaitingBytes() : 0;
}

void SealedHost::Flush() {
    const double now = SteadySeconds();
    if (caller && !peers[0] && due[0] <= now) {
        socket.Send(server, caller->Knock());
        due[0] = now + knockEvery;
    }
    for (size_t index = 0; index < due.size(); ++index)
        while (due[index] <= now) {
            Peer& peer = *peers[index];  // a free place is never due
            written.clear();
            peer.conversation.Write(written, now);
            SendSealed(peer, written);
            due[index] = peer.conversation.Due();
        }
    socket.Flush();
}

void SealedHost::SendSealed(Peer& peer, ByteView plain) {
    sealed.clear();
    ByteWriter to(sealed);
    to.Byte(uint8_t(DatagramKind::Sealed));
    to.UInt16(peer.agreement.place);
    peer.agreement.sealer.Seal(plain, sealed);
    socket.Send(peer.address, sealed);
}

void SealedHost::Wait(double seconds, int otherFile) const {
    if (std::ranges::any_of(closing, [&](int peer) { return WaitingBytes(peer) == 0; })) return;  // Next has to report its end
    socket.Wait(std::min(seconds, std::ranges::min(due) - SteadySeconds()), otherFile, door ? door->File() : -1);
}

// ---- The end of a connection

void SealedHost::Close(int index) {
    Peer* peer = Find(index);
    if (peer && !std::exchange(peer->isClosing, true)) closing.push_back(index);
}

std::optional<SealedHost::Event> SealedHost::NextClosed() {
    for (const int peer : closing)
        if (WaitingBytes(peer) == 0) return End(peer);
    return {};
}

SealedHost::Event SealedHost::End(int peer) {
    Drop(peer);
    return {Event::Closed, peer};
}

void SealedHost::Forget(int index) {
    if (const Peer* peer = Find(index))
        for (const UdpAddress& address : {peer->address, peer->newAddress}) callers.erase({address, peer->caller});
    peers[index].reset();
}

void SealedHost::Drop(int index) {
    if (Peer* peer = Find(index))
        for (int i = 0; i < lastWords; ++i) SendSealed(*peer, {});
    Forget(index);
    caller.reset();  // a client connects only once
    due[index] = INFINITY;
    std::erase(closing, index);
    if (speaker == index) speaker = -1;
}
