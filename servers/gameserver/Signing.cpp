#include "servers/gameserver/Signing.h"

#include <openssl/crypto.h>
#include <openssl/evp.h>
#include <openssl/rand.h>

#include <memory>
#include <stdexcept>
#include <vector>

static std::string Hexadecimal(const unsigned char* bytes, size_t count) {
    static const char digits[] = "0123456789abcdef";
    std::string text;
    text.reserve(count * 2);
    for (size_t i = 0; i < count; i++) {
        text += digits[bytes[i] >> 4];
        text += digits[bytes[i] & 15];
    }
    return text;
}

std::string Digest(std::initializer_list<std::string_view> parts) {
    std::unique_ptr<EVP_MD_CTX, decltype(&EVP_MD_CTX_free)> context(EVP_MD_CTX_new(), EVP_MD_CTX_free);
    unsigned char digest[EVP_MAX_MD_SIZE];
    unsigned length = 0;

    bool done = context && EVP_DigestInit_ex(context.get(), EVP_sha512(), nullptr);
    for (std::string_view part : parts) done = done && EVP_DigestUpdate(context.get(), part.data(), part.size());
    done = done && EVP_DigestFinal_ex(context.get(), digest, &length);
    if (!done) throw std::runtime_error("SHA-512 is not available");
    return Hexadecimal(digest, length);
}

bool SameSecret(std::string_view a, std::string_view b) {
    return a.size() == b.size() && CRYPTO_memcmp(a.data(), b.data(), a.size()) == 0;
}

std::string RandomSecret(int bytes) {
    std::vector<unsigned char> random(bytes);
    if (RAND_bytes(random.data(), bytes) != 1) throw std::runtime_error("the system gives no random numbers");
    return Hexadecimal(random.data(), random.size());
}
