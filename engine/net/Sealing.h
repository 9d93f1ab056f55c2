#pragma once

#include <array>
#include <memory>

#include "engine/net/Bytes.h"

using CryptoKey = std::array<uint8_t, 32>;
CryptoKey KeyFromHex(std::string_view hex);  // throws std::invalid_argument
CryptoKey RandomKey();

// An X25519 key pair.
class KeyPair {
public:
    explicit KeyPair(const CryptoKey& secret = RandomKey());
    ~KeyPair();
    KeyPair(const KeyPair&) = delete;

    const CryptoKey& PublicKey() const { return publicKey; }
    CryptoKey Agree(const CryptoKey& other) const;  // the secret shared with the owner of `other`; throws BadBytes for a worthless key

private:
    void* pair;
    CryptoKey publicKey;
};

// One direction of a connection, sealed by AES-GCM: nobody else can read, change, repeat or forge a message.
// Reliable messages arrive complete and in order, so both sides count them. The others carry their number.
class Sealer {
public:
    explicit Sealer(ByteView key);
    size_t SealedSize(size_t size, bool reliable) const { return size + (reliable ? 16 : 20); }
    void Seal(ByteView plain, bool reliable, uint8_t* sealed);

private:
    std::shared_ptr<void> context;
    uint32_t reliableCount = 0, otherCount = 0;
};

class Opener {
public:
    explicit Opener(ByteView key);
    bool Open(ByteView sealed, bool reliable, Bytes& plain);  // false: it isn't the other side's, or it came before

private:
    std::shared_ptr<void> context;
    uint32_t reliableCount = 0;
    uint32_t newest = 0;  // of the numbered ones
    uint64_t seen = 0;    // bit n: number newest - n has come
};
