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
    CryptoKey Agree(const CryptoKey& other) const;  // the secret shared with the owner of `other`; throws BadBytes for an unusable key

private:
    void* pair;
    CryptoKey publicKey;
};

// One direction of a connection, encrypted by AES-GCM: nobody else can read, change, replay or forge a datagram.
class Sealer {
public:
    static constexpr size_t addedBytes = 20;  // a datagram's number before the text, the tag after it

    explicit Sealer(ByteView key);
    void Seal(ByteView plain, Bytes& sealed);  // appends

private:
    std::shared_ptr<void> context;
    uint64_t count = 0;
};

class Opener {
public:
    explicit Opener(ByteView key);
    bool Open(ByteView sealed, Bytes& plain);            // false: it isn't from the other side, or is a repetition
    bool WasNewest() const { return opened == newest; }  // whether the last datagram opened is also the last one sent

private:
    std::shared_ptr<void> context;
    uint32_t newest = 0, opened = 0;  // numbers of datagrams
    uint64_t seen = 0;                // bit n: datagram newest - n has been opened
};
