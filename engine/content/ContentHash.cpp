#include "engine/content/ContentHash.h"

#include <openssl/evp.h>
#include <openssl/sha.h>

#include <charconv>
#include <cstdio>
#include <memory>
#include <stdexcept>

// Half of the SHA-256 digest is enough to tell contents apart.
static ContentHash FromDigest(const unsigned char* digest) {
    ContentHash hash;
    for (int i = 0; i < 8; ++i) hash.high = hash.high << 8 | digest[i];
    for (int i = 8; i < 16; ++i) hash.low = hash.low << 8 | digest[i];
    return hash;
}

ContentHash ContentHash::Of(std::string_view bytes) {
    unsigned char digest[SHA256_DIGEST_LENGTH];
    SHA256(reinterpret_cast<const unsigned char*>(bytes.data()), bytes.size(), digest);
    return FromDigest(digest);
}

ContentHash ContentHash::OfBlocks(const std::function<std::string()>& next) {
    const std::unique_ptr<EVP_MD_CTX, decltype(&EVP_MD_CTX_free)> context(EVP_MD_CTX_new(), EVP_MD_CTX_free);
    EVP_DigestInit(context.get(), EVP_sha256());
    for (std::string block; !(block = next()).empty();) EVP_DigestUpdate(context.get(), block.data(), block.size());
    unsigned char digest[SHA256_DIGEST_LENGTH];
    EVP_DigestFinal(context.get(), digest, nullptr);
    return FromDigest(digest);
}

ContentHash ContentHash::Parse(std::string_view text) {
    const auto half = [&](size_t start) {
        uint64_t value = 0;
        const char *begin = text.data() + start, *end = begin + 16;
        if (std::from_chars(begin, end, value, 16).ptr != end) throw std::invalid_argument("not a hash: " + std::string(text));
        return value;
    };
    if (text.size() != 32) throw std::invalid_argument("not a hash: " + std::string(text));
    return {half(0), half(16)};
}

std::string ContentHash::Text() const {
    char text[33];
    std::snprintf(text, sizeof text, "%016llx%016llx", static_cast<unsigned long long>(high), static_cast<unsigned long long>(low));
    return text;
}
