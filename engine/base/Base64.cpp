#include "engine/base/Base64.h"

#include <openssl/evp.h>

std::string Base64Encode(std::string_view bytes) {
    std::string text((bytes.size() + 2) / 3 * 4 + 1, '\0');  // the library ends it with a zero
    const int length = EVP_EncodeBlock(reinterpret_cast<unsigned char*>(text.data()), reinterpret_cast<const unsigned char*>(bytes.data()),
                                       int(bytes.size()));
    text.resize(size_t(length));
    return text;
}

std::optional<std::string> Base64Decode(std::string_view text) {
    if (text.size() % 4) return {};
    std::string bytes(text.size() / 4 * 3, '\0');
    const int length = EVP_DecodeBlock(reinterpret_cast<unsigned char*>(bytes.data()), reinterpret_cast<const unsigned char*>(text.data()),
                                       int(text.size()));
    const size_t padding = text.size() - (text.find_last_not_of('=') + 1);  // the library decodes it as zeros
    if (length != int(bytes.size()) || padding > 2) return {};
    bytes.resize(bytes.size() - padding);
    return bytes;
}
