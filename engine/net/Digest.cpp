#include "engine/net/Digest.h"

#include <openssl/evp.h>

#include <memory>
#include <stdexcept>

std::string ToHex(ByteView bytes) {
    constexpr const char* digits = "0123456789abcdef";
    std::string hex(bytes.size() * 2, 0);
    char* to = hex.data();
    for (uint8_t byte : bytes) {
        *to++ = digits[byte >> 4];
        *to++ = digits[byte & 15];
    }
    return hex;
}

std::string Digest(std::initializer_list<std::string_view> parts) {
    std::unique_ptr<EVP_MD_CTX, decltype(&EVP_MD_CTX_free)> context(EVP_MD_CTX_new(), EVP_MD_CTX_free);
    uint8_t digest[EVP_MAX_MD_SIZE];
    unsigned length = 0;

    bool done = context && EVP_DigestInit_ex(context.get(), EVP_sha512(), nullptr);
    for (std::string_view part : parts) done = done && EVP_DigestUpdate(context.get(), part.data(), part.size());
    done = done && EVP_DigestFinal_ex(context.get(), digest, &length);
    if (!done) throw std::runtime_error("SHA-512 is not available");
    return ToHex({digest, length});
}
