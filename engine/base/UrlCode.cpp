#include "engine/base/UrlCode.h"

#include <charconv>

std::string UrlEncoded(std::string_view text, std::string_view plain) {
    constexpr std::string_view digits = "0123456789ABCDEF";
    std::string encoded;
    for (const unsigned char c : text) {
        if ((c >= '0' && c <= '9') || (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z') || plain.find(char(c)) != plain.npos)
            encoded += char(c);
        else
            encoded += {'%', digits[c >> 4], digits[c & 15]};
    }
    return encoded;
}

std::optional<std::string> UrlDecoded(std::string_view text) {
    std::string decoded;
    decoded.reserve(text.size());
    for (size_t i = 0; i < text.size(); ++i) {
        char c = text[i] == '+' ? ' ' : text[i];
        if (c == '%') {
            unsigned code = 0;
            const char* digits = text.data() + i + 1;
            if (text.size() - i < 3 || std::from_chars(digits, digits + 2, code, 16).ptr != digits + 2) return {};
            c = char(code);
            i += 2;
        }
        decoded += c;
    }
    return decoded;
}
