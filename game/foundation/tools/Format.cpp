/*
 * Fills numbered places in a text and turns numbers into text in the same way on every device. The
 * header's template turns each argument into a string with TextOf, and Format then copies the
 * pattern, putting those strings in its places. LeastDigits reads what follows the colon of a
 * place.
 */
#include "game/foundation/tools/Format.h"

#include <charconv>
#include <stdexcept>

namespace {
template <class T>
std::string ShortestText(T value) {
    // The shortest form of a double that reads back as the same value fits in 32 characters.
    // to_chars writes no closing zero, so its end pointer bounds the string.
    char text[32];
    return {text, std::to_chars(text, text + sizeof text, value).ptr};
}

// "D2", or the same as "00", means at least two digits. No whole number has more than 20.
size_t LeastDigits(std::string_view form) {
    if (form.empty()) return 0;
    if (form.find_first_not_of('0') == form.npos) return form.size();
    size_t digits = 0;
    if (form[0] != 'D' || std::from_chars(form.data() + 1, form.data() + form.size(), digits).ec != std::errc() || digits > 20)
        throw std::invalid_argument("unknown form '" + std::string(form) + "'");
    return digits;
}
}

// The bytes of other letters in UTF-8 lie outside A to Z, so they stay whole.
std::string Lowered(std::string text) {
    for (char& c : text)
        if (c >= 'A' && c <= 'Z') c += 'a' - 'A';
    return text;
}

std::string Uppered(std::string text) {
    for (char& c : text)
        if (c >= 'a' && c <= 'z') c -= 'a' - 'A';
    return text;
}

std::string TextOf(double value) {
    return ShortestText(value);
}

std::string TextOf(float value) {
    return ShortestText(value);
}

std::string Format(std::string_view pattern, const std::vector<std::string>& values) {
    std::string text;
    for (size_t at = 0; at < pattern.size(); ++at) {
        const char c = pattern[at];
        if (c != '{' && c != '}') {
            text += c;
            continue;
        }
        // A doubled brace stands for itself.
        if (at + 1 < pattern.size() && pattern[at + 1] == c) {
            text += pattern[at++];
            continue;
        }

        // Only the pattern is searched for braces, so a value that contains some is copied as it
        // is.
        const size_t end = pattern.find('}', at);
        if (c == '}' || end == pattern.npos) throw std::invalid_argument("a brace without its partner in '" + std::string(pattern) + "'");
        const std::string_view place = pattern.substr(at + 1, end - at - 1), number = place.substr(0, place.find(':'));
        size_t index = 0;
        if (const auto read = std::from_chars(number.data(), number.data() + number.size(), index);
            read.ec != std::errc() || read.ptr != number.data() + number.size() || index >= values.size())
            throw std::invalid_argument("no value for {" + std::string(place) + "} in '" + std::string(pattern) + "'");

        const size_t digits = LeastDigits(number.size() < place.size() ? place.substr(number.size() + 1) : "");
        const std::string& value = values[index];
        // The zeros go between the minus and the digits: "-5" with "D2" gives "-05".
        const size_t sign = value.starts_with('-');  // its length, 0 or 1
        text += value.substr(0, sign);
        if (value.size() - sign < digits) text.append(digits - (value.size() - sign), '0');
        text += value.substr(sign);
        // The loop's own step then passes the closing brace.
        at = end;
    }
    return text;
}
