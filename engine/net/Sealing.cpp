/*
 * Makes keys, agrees on shared secrets, and seals and opens datagrams by AES-128-GCM through
 * OpenSSL. A Sealer counts its datagrams and writes each number in front of the text; the Opener
 * with the same key derives the same nonce from that number and checks the tag. Each direction
 * needs its own key, because every Sealer counts from 0.
 */
#include "engine/net/Sealing.h"

#include <openssl/evp.h>
#include <openssl/rand.h>
#include <cassert>

namespace {
constexpr size_t tagSize = 16, numberSize = 4;
static_assert(numberSize + tagSize == Sealer::addedBytes);

// A nonce must never be used twice with one key. Only the number's lower half is sent, so after years of traffic nothing can be
// opened any more.
std::array<uint8_t, 12> Nonce(uint64_t number) {
    std::array<uint8_t, 12> nonce{};
    std::memcpy(nonce.data(), &number, sizeof number);
    return nonce;
}

// The key is set once here; Seal and Open then set only a nonce for each datagram. Of a longer
// key, the cipher takes just the first 16 bytes.
std::shared_ptr<void> Context(ByteView key, bool sealing) {
    assert(key.size() >= 16);  // the cipher reads this much
    EVP_CIPHER_CTX* context = EVP_CIPHER_CTX_new();
    EVP_CipherInit_ex(context, EVP_aes_128_gcm(), nullptr, key.data(), nullptr, sealing);
    return {context, [](void* c) { EVP_CIPHER_CTX_free(static_cast<EVP_CIPHER_CTX*>(c)); }};
}
}

CryptoKey KeyFromHex(std::string_view hex) {
    CryptoKey key;
    const auto digit = [](char c) { return c >= '0' && c <= '9' ? c - '0' : c >= 'a' && c <= 'f' ? c - 'a' + 10 : -1; };
    bool good = hex.size() == key.size() * 2;
    for (size_t i = 0; good && i < key.size(); ++i) {
        // Capitals count as bad digits. For example, "a3" gives 10 and 3, and 10 << 4 | 3 is 163.
        const int high = digit(hex[i * 2]), low = digit(hex[i * 2 + 1]);
        good = high >= 0 && low >= 0;
        key[i] = uint8_t(high << 4 | low);
    }
    if (!good) throw std::invalid_argument("a room server's key has 64 hexadecimal digits");
    return key;
}

CryptoKey RandomKey() {
    CryptoKey key;
    if (RAND_priv_bytes(key.data(), int(key.size())) != 1) throw std::runtime_error("no key could be made");
    return key;
}

KeyPair::KeyPair(const CryptoKey& secret) : pair(EVP_PKEY_new_raw_private_key(EVP_PKEY_X25519, nullptr, secret.data(), secret.size())) {
    size_t size = publicKey.size();
    if (!pair || EVP_PKEY_get_raw_public_key(static_cast<EVP_PKEY*>(pair), publicKey.data(), &size) != 1)
        throw std::runtime_error("no key pair could be made");
}

KeyPair::~KeyPair() {
    EVP_PKEY_free(static_cast<EVP_PKEY*>(pair));
}

CryptoKey KeyPair::Agree(const CryptoKey& other) const {
    CryptoKey secret;
    size_t size = secret.size();
    const std::unique_ptr<EVP_PKEY, void (*)(EVP_PKEY*)> theirs(
        EVP_PKEY_new_raw_public_key(EVP_PKEY_X25519, nullptr, other.data(), other.size()), EVP_PKEY_free);
    const std::unique_ptr<EVP_PKEY_CTX, void (*)(EVP_PKEY_CTX*)> context(EVP_PKEY_CTX_new(static_cast<EVP_PKEY*>(pair), nullptr),
                                                                         EVP_PKEY_CTX_free);
    if (!theirs || !context || EVP_PKEY_derive_init(context.get()) != 1 || EVP_PKEY_derive_set_peer(context.get(), theirs.get()) != 1 ||
        EVP_PKEY_derive(context.get(), secret.data(), &size) != 1)
        throw BadBytes("no secret can be agreed on with this key");
    return secret;
}

Sealer::Sealer(ByteView key) : context(Context(key, /*sealing=*/true)) {}

void Sealer::Seal(ByteView plain, Bytes& sealed) {
    // Even an empty text uses up a number. Copies of a Sealer would repeat each other's numbers
    // under the same key, so only one of them may seal.
    const uint64_t number = count++;
    ByteWriter(sealed).UInt32(uint32_t(number));
    // With a head of 3 bytes already in `sealed` and a text of 100, the number takes bytes 3 to 6,
    // the text 7 to 106 and the tag 107 to 122. The resize may move the memory, so the pointers
    // are taken after it, and `plain` mustn't lie in `sealed`.
    sealed.resize(sealed.size() + plain.size() + tagSize);
    uint8_t *const tag = &sealed[sealed.size() - tagSize], *const text = tag - plain.size();

    auto* cipher = static_cast<EVP_CIPHER_CTX*>(context.get());
    int size = 0;
    EVP_EncryptInit_ex(cipher, nullptr, nullptr, nullptr, Nonce(number).data());
    EVP_EncryptUpdate(cipher, text, &size, plain.data(), int(plain.size()));
    EVP_EncryptFinal_ex(cipher, text + size, &size);
    EVP_CIPHER_CTX_ctrl(cipher, EVP_CTRL_GCM_GET_TAG, tagSize, tag);
}

Opener::Opener(ByteView key) : context(Context(key, /*sealing=*/false)) {}

bool Opener::Open(ByteView sealed, Bytes& plain) {
    if (sealed.size() < Sealer::addedBytes) return false;
    ByteReader from(sealed);

    // 1. Refuse a datagram that came before, or is too old to tell.
    const uint32_t number = from.UInt32(), age = newest - number;
    // The age wraps around for a number above the newest, so that is tested first. If the newest
    // is 100, number 97 is refused when bit 3 is set, and 36 or less in any case.
    if (number <= newest && (age >= 64 || (seen >> age & 1))) return false;

    // 2. Open it.
    auto* cipher = static_cast<EVP_CIPHER_CTX*>(context.get());
    const ByteView text = from.Take(sealed.size() - Sealer::addedBytes), tag = from.Rest();
    plain.resize(text.size());
    int size = 0;
    EVP_DecryptInit_ex(cipher, nullptr, nullptr, nullptr, Nonce(number).data());
    EVP_DecryptUpdate(cipher, plain.data(), &size, text.data(), int(text.size()));
    EVP_CIPHER_CTX_ctrl(cipher, EVP_CTRL_GCM_SET_TAG, tagSize, const_cast<uint8_t*>(tag.data()));
    // The text is written before the tag is checked, so after a failure the caller mustn't use
    // what is in `plain`.
    if (EVP_DecryptFinal_ex(cipher, plain.data() + size, &size) != 1) return false;

    // 3. Only a genuine datagram moves the counters.
    opened = number;
    if (number > newest) {
        // From 100 to 103 the bits move up by 3: bit 3 now stands for 100, while 101 and 102 stay
        // clear and may still arrive. Shifting by 64 or more would be undefined.
        const uint32_t step = number - newest;
        seen = (step < 64 ? seen << step : 0) | 1;
        newest = number;
    } else {
        seen |= 1ull << age;
    }
    return true;
}
