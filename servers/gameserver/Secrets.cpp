#include "servers/gameserver/Secrets.h"
#include "engine/net/Digest.h"

#include <openssl/crypto.h>
#include <openssl/rand.h>

#include <stdexcept>

bool SameSecret(std::string_view a, std::string_view b) {
    return a.size() == b.size() && CRYPTO_memcmp(a.data(), b.data(), a.size()) == 0;
}

std::string RandomSecret(int bytes) {
    Bytes random(bytes);
    if (RAND_bytes(random.data(), bytes) != 1) throw std::runtime_error("the system gives no random numbers");
    return ToHex(random);
}
