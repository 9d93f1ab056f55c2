#include "engine/net/Handshake.h"

#include <openssl/crypto.h>
#include <openssl/hmac.h>
#include <openssl/sha.h>

#include <algorithm>

namespace {
constexpr double ticketLife = 10;  // seconds at most; who comes with an older one gets another

// Together a tenth of a processor's time each. A server that starts anew has thousands back before they lose patience.
constexpr double turn = 0.1;  // seconds
constexpr int mostHeard = 3000, mostHeardOfHost = 400;
constexpr int mostAdmitted = 100, mostAdmittedOfHost = 50;
constexpr double fading = 0.95;  // a turn: so the count of those who come follows them down

// Each datagram of the handshake is its kind, the caller's public key, and a ticket or the server's fresh key. In the admission the
// client's place follows, sealed, which proves that the server has the connection's keys.
struct Step {
    CryptoKey caller, value;
    ByteView rest;
};

Bytes WriteStep(DatagramKind kind, const CryptoKey& caller, const CryptoKey& value) {
    Bytes datagram;
    ByteWriter to(datagram);
    to.Byte(static_cast<uint8_t>(kind));
    to.Raw(caller);
    to.Raw(value);
    return datagram;
}

std::optional<Step> ReadStep(DatagramKind kind, ByteView datagram) {
    ByteReader from(datagram);
    if (datagram.size() < 1 + 2 * sizeof(CryptoKey) || from.Byte() != static_cast<uint8_t>(kind)) return {};
    Step step;
    for (CryptoKey* key : {&step.caller, &step.value}) std::ranges::copy(from.Take(key->size()), key->begin());
    step.rest = from.Rest();
    return step;
}

// One half for each direction.
struct SessionKeys {
    SessionKeys(const CryptoKey& freshSecret, const CryptoKey& lastingSecret, const CryptoKey& clientKey, const CryptoKey& serverKey) {
        Bytes all;
        for (const CryptoKey* key : {&freshSecret, &lastingSecret, &clientKey, &serverKey}) ByteWriter(all).Raw(*key);
        SHA256(all.data(), all.size(), digest.data());
    }
    ByteView ToServer() const { return ByteView(digest).first(16); }
    ByteView ToClient() const { return ByteView(digest).last(16); }

    CryptoKey digest;
};
}

Bytes Caller::Knock() const {
    return WriteStep(DatagramKind::Knock, keys.PublicKey(), ticket);
}

bool Caller::TakeTicket(ByteView datagram) {
    const auto step = ReadStep(DatagramKind::Ticket, datagram);
    if (!step || step->caller != keys.PublicKey()) return false;
    ticket = step->value;
    return true;
}

std::optional<Agreement> Caller::TakeAdmission(ByteView datagram) const {
    const auto step = ReadStep(DatagramKind::Admission, datagram);
    if (!step || step->caller != keys.PublicKey()) return {};
    const SessionKeys session(keys.Agree(step->value), keys.Agree(serverKey), keys.PublicKey(), step->value);
    Opener opener(session.ToClient());
    Bytes place;
    if (!opener.Open(step->rest, place)) throw BadBytes("the server has another key");
    return Agreement{ByteReader(place).UInt16(), Sealer(session.ToServer()), std::move(opener)};
}

void Patience::Begin(double now) {
    if (now < nextTurn) return;
    nextTurn = now + turn;
    const auto proven = std::ranges::count_if(ofHost, [](auto& entry) { return entry.second.isProven; });
    hosts = std::max(static_cast<double>(ofHost.size()), hosts * fading);
    provenHosts = std::max(static_cast<double>(proven), provenHosts * fading);
    all = {};
    ofHost.clear();
}

// For each address, so that there is some left for one more.
static int ShareOf(int most, int mostOfHost, double hosts) {
    return std::clamp(static_cast<int>(most / (hosts + 1)), 1, mostOfHost);
}

bool Patience::HearFrom(uint32_t host) {
    if (ofHost.size() == mostHeard && !ofHost.contains(host)) return false;
    Used& used = ofHost[host];
    if (all.heard == mostHeard || used.heard >= ShareOf(mostHeard, mostHeardOfHost, hosts)) return false;
    ++all.heard, ++used.heard;
    return true;
}

bool Patience::AdmitFrom(uint32_t host) {
    Used& used = ofHost[host];
    used.isProven = true;
    if (all.admitted == mostAdmitted || used.admitted >= ShareOf(mostAdmitted, mostAdmittedOfHost, provenHosts)) return false;
    ++all.admitted, ++used.admitted;
    return true;
}

std::optional<Doorman::Knock> Doorman::Hear(ByteView datagram, UdpAddress from, double now) const {
    const auto step = ReadStep(DatagramKind::Knock, datagram);
    if (!step) return {};
    const CryptoKey ticket = TicketFor(step->caller, from, now);
    if (CRYPTO_memcmp(ticket.data(), step->value.data(), ticket.size()) == 0) return Knock{step->caller, {}};
    return Knock{step->caller, WriteStep(DatagramKind::Ticket, step->caller, ticket)};
}

Bytes Doorman::Ticket(const CryptoKey& caller, UdpAddress address, double now) const {
    return WriteStep(DatagramKind::Ticket, caller, TicketFor(caller, address, now));
}

Agreement Doorman::Admit(const CryptoKey& caller, uint16_t place, Bytes& admission) const {
    const KeyPair fresh;
    const SessionKeys session(fresh.Agree(caller), keys.Agree(caller), caller, fresh.PublicKey());
    Agreement agreement{place, Sealer(session.ToClient()), Opener(session.ToServer())};
    Bytes plain;
    ByteWriter(plain).UInt16(place);
    admission = WriteStep(DatagramKind::Admission, caller, fresh.PublicKey());
    agreement.sealer.Seal(plain, admission);
    return agreement;
}

CryptoKey Doorman::TicketFor(const CryptoKey& caller, UdpAddress address, double now) const {
    Bytes whom;
    ByteWriter to(whom);
    to.Raw(caller);
    to.UInt32(address.host);
    to.UInt16(address.port);
    to.UInt32(static_cast<uint32_t>(now / ticketLife));
    CryptoKey ticket;
    if (!HMAC(EVP_sha256(), ticketKey.data(), static_cast<int>(ticketKey.size()), whom.data(), whom.size(), ticket.data(), nullptr))
        throw std::runtime_error("no ticket could be made");
    return ticket;
}
