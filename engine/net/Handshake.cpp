#include "engine/net/Handshake.h"

#include <openssl/crypto.h>
#include <openssl/evp.h>
#include <openssl/sha.h>

#include <algorithm>
#include <utility>

namespace {
constexpr double ticketLife = 10;  // seconds at most; a client with an older one gets a new one

constexpr int blockSize = 16, ticketInput = 3 * blockSize;  // bytes

constexpr double turn = 0.1;         // seconds
constexpr double fading = 0.95;      // `hosts` and `rest` shrink by this factor in quieter turns
constexpr double lengthening = 1.1;  // `rest` grows by this factor in each turn in which returning addresses use up their half
constexpr double longestRest = 2;    // seconds
constexpr double memory = 30;        // seconds that an address is remembered at least
constexpr size_t mostRemembered = 20'000;

// Each datagram of the handshake holds its kind, the caller's public key, and a ticket or the server's fresh key. The admission ends with
// the client's place, encrypted, which proves that the server has the connection's keys.
struct Step {
    CryptoKey caller, value;
    ByteView rest;
};

Bytes WriteStep(DatagramKind kind, const CryptoKey& caller, const CryptoKey& value) {
    Bytes datagram;
    ByteWriter to(datagram);
    to.Byte(uint8_t(kind));
    to.Raw(caller);
    to.Raw(value);
    return datagram;
}

std::optional<Step> ReadStep(DatagramKind kind, ByteView datagram) {
    ByteReader from(datagram);
    if (datagram.size() < 1 + 2 * sizeof(CryptoKey) || from.Byte() != uint8_t(kind)) return {};
    Step step;
    for (CryptoKey* key : {&step.caller, &step.value}) std::ranges::copy(from.Take(key->size()), key->begin());
    step.rest = from.Rest();
    return step;
}

// The digest holds two keys, one for each direction.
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
    time = now;
    hosts = std::max(double(usedByHost.size()), hosts * fading);
    rest = usedAgain < most / 2 ? rest * fading : std::clamp(rest * lengthening, turn, longestRest);
    used = usedAgain = 0;
    usedByHost.clear();
    if (now < nextMemory && lately.size() < mostRemembered) return;
    nextMemory = now + memory;
    earlier = std::exchange(lately, {});
}

std::optional<double> Patience::LastTimeOf(uint32_t host) const {
    for (const auto* known : {&lately, &earlier})
        if (const auto found = known->find(host); found != known->end()) return found->second;
    return {};
}

bool Patience::With(uint32_t host) {
    // 1. Addresses that were served lately share half of the turn, and have to pause in between.
    const std::optional<double> last = LastTimeOf(host);
    const int budget = last ? most / 2 : most;
    if (last && (usedAgain >= budget || time - *last < rest)) return false;

    // 2. No address gets everything. Refused ones are listed, too, and a flood mustn't make that list endless.
    if (std::ssize(usedByHost) == most && !usedByHost.contains(host)) return false;
    const int share = std::clamp(int(budget / (hosts + 1)), 1, mostOfHost);  // leaves something for one more address
    int& usedByThis = usedByHost[host];
    if (used == most || usedByThis >= share) return false;
    ++used;
    ++usedByThis;
    usedAgain += last.has_value();
    lately[host] = time;
    return true;
}

Doorman::Doorman(const CryptoKey& secret)
    : keys(secret), cipher(EVP_CIPHER_CTX_new(), [](void* context) { EVP_CIPHER_CTX_free(static_cast<EVP_CIPHER_CTX*>(context)); }) {
    auto* context = static_cast<EVP_CIPHER_CTX*>(cipher.get());
    EVP_EncryptInit_ex(context, EVP_aes_128_cbc(), nullptr, RandomKey().data(), nullptr);
    EVP_CIPHER_CTX_set_padding(context, 0);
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

// A flood of strangers asks for hundreds of thousands of tickets a second, and this CBC-MAC takes a fifth of an HMAC's time. It can't be
// forged, because everything encrypted here has the same length.
CryptoKey Doorman::TicketFor(const CryptoKey& caller, UdpAddress address, double now) const {
    struct {
        CryptoKey caller;
        uint32_t host, period;
        uint64_t port;  // this wide to fill the last block
    } const whom{caller, address.host, uint32_t(now / ticketLife), address.port};
    static_assert(sizeof whom == ticketInput);

    const std::lock_guard lock(mutex);
    auto* context = static_cast<EVP_CIPHER_CTX*>(cipher.get());
    std::array<uint8_t, ticketInput> encrypted;
    const std::array<uint8_t, blockSize> start{};
    int size = 0;
    if (EVP_EncryptInit_ex(context, nullptr, nullptr, nullptr, start.data()) != 1 ||
        EVP_EncryptUpdate(context, encrypted.data(), &size, reinterpret_cast<const uint8_t*>(&whom), ticketInput) != 1 ||
        size != ticketInput)
        throw std::runtime_error("no ticket could be made");
    CryptoKey ticket{};
    std::copy(encrypted.end() - blockSize, encrypted.end(), ticket.begin());
    return ticket;
}
