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

// One direction of a connection, sealed by AES-GCM: nobody else can read, change, repeat or forge a datagram.
class Sealer {
public:
    static constexpr size_t addedBytes = 20;  // its number before it, its tag after it

    explicit Sealer(ByteView key);
    void Seal(ByteView plain, Bytes& sealed);  // appends

private:
    std::shared_ptr<void> context;
    uint64_t count = 0;
};

class Opener {
public:
    explicit Opener(ByteView key);
    bool Open(ByteView sealed, Bytes& plain);            // false: it isn't the other side's, or it came before
    bool WasNewest() const { return opened == newest; }  // the last that was opened had overtaken none

private:
    std::shared_ptr<void> context;
    uint32_t newest = 0, opened = 0;  // of their numbers
    uint64_t seen = 0;                // bit n: number newest - n has come
};
