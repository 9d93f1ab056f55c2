#include "engine/base/Utf8.h"

#include <cassert>

char32_t TakeCharacter(std::string_view& text) {
    assert(!text.empty());
    const auto first = static_cast<unsigned char>(text.front());
    // The leading 1 bits of the first byte give the character's length in bytes. All other bytes begin with the bits 10.
    const size_t length = first < 0x80 ? 1 : first >> 5 == 6 ? 2 : first >> 4 == 14 ? 3 : first >> 3 == 30 ? 4 : 0;
    char32_t character = length == 1 ? first : first & 0x7F >> length;
    bool valid = length > 0 && length <= text.size();
    for (size_t i = 1; valid && i < length; ++i) {
        const auto next = static_cast<unsigned char>(text[i]);
        valid = next >> 6 == 2;
        character = character << 6 | (next & 0x3F);
    }
    // Forms that are longer than needed, halves of UTF-16 pairs, and numbers beyond the last character aren't valid either.
    static constexpr char32_t smallest[] = {0, 0, 0x80, 0x800, 0x10000};
    valid = valid && character >= smallest[length] && character <= 0x10FFFF && (character < 0xD800 || character > 0xDFFF);
    text.remove_prefix(valid ? length : 1);
    return valid ? character : 0xFFFD;
}

void AppendCharacter(std::string& text, char32_t character) {
    const int following = character < 0x80 ? 0 : character < 0x800 ? 1 : character < 0x10000 ? 2 : 3;
    static constexpr unsigned char marks[] = {0, 0xC0, 0xE0, 0xF0};
    text += char(marks[following] | character >> 6 * following);
    for (int i = following; i-- > 0;) text += char(0x80 | (character >> 6 * i & 0x3F));
}

std::optional<std::u32string> Characters(std::string_view text) {
    std::u32string characters;
    while (!text.empty()) {
        const size_t before = text.size();
        characters += TakeCharacter(text);
        if (characters.back() == 0xFFFD && before - text.size() == 1) return {};  // a U+FFFD of the text's own has three bytes
    }
    return characters;
}

int CharacterCount(std::string_view text) {
    int count = 0;
    for (; !text.empty(); ++count) TakeCharacter(text);
    return count;
}

std::string FirstCharacters(std::string_view text, int count) {
    std::string_view rest = text;
    for (; count > 0 && !rest.empty(); --count) TakeCharacter(rest);
    return std::string(text.substr(0, text.size() - rest.size()));
}

bool IsControl(char32_t c) {
    return c < 0x20 || (c >= 0x7F && c < 0xA0) || c == 0x2028 || c == 0x2029;
}

bool IsDirection(char32_t c) {
    return c == 0x61C || c == 0x200E || c == 0x200F || (c >= 0x202A && c <= 0x202E) || (c >= 0x2066 && c <= 0x2069);
}
