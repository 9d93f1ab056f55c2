#include "servers/standinserver/Notary.h"

#include <openssl/crypto.h>
#include <openssl/hmac.h>
#include <openssl/rand.h>

#include <fstream>
#include <stdexcept>

#include "engine/net/Digest.h"

Notary::Notary(const std::filesystem::path& secretFile) {
    if (std::ifstream(secretFile) >> secret) return;

    Bytes random(32);
    if (RAND_bytes(random.data(), int(random.size())) != 1) throw std::runtime_error("the system has no random numbers");
    secret = ToHex(random);
    std::filesystem::create_directories(secretFile.parent_path());
    if (!(std::ofstream(secretFile) << secret << std::endl)) throw std::runtime_error("can't write " + secretFile.string());
}

std::string Notary::Seal(const Statement& statement) const {
    std::string text;  // includes the words' lengths, so that no two statements give the same text
    for (const std::string& word : statement) text += std::to_string(word.size()) + ":" + word;

    Bytes seal(32);
    HMAC(EVP_sha256(), secret.data(), int(secret.size()), reinterpret_cast<const unsigned char*>(text.data()), text.size(), seal.data(),
         nullptr);
    return ToHex(seal);
}

bool Notary::IsSealed(const Statement& statement, std::string_view seal) const {
    const std::string own = Seal(statement);
    return seal.size() == own.size() && CRYPTO_memcmp(seal.data(), own.data(), own.size()) == 0;
}
