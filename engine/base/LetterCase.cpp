#include "engine/base/LetterCase.h"

#include "engine/base/Utf8.h"

namespace {
// Alphabets whose small letters follow their capitals at a fixed distance.
struct Alphabet {
    char32_t firstCapital, lastCapital, distance;
};
constexpr Alphabet alphabets[] = {{'A', 'Z', 32}, {0xC0, 0xDE, 32}, {0x410, 0x42F, 32}, {0x400, 0x40F, 80}};

// Elsewhere, capitals and small letters take turns: the code that follows a capital is its small letter.
struct Pairs {
    char32_t firstCapital, lastCapital;
    char32_t odd;  // 1 where the capitals have odd codes, 0 where even ones
};
constexpr Pairs pairs[] = {{0x100, 0x136, 0}, {0x139, 0x147, 1}, {0x14A, 0x176, 0}, {0x179, 0x17D, 1},
                           {0x1A0, 0x1A0, 0}, {0x1AF, 0x1AF, 1}, {0x490, 0x4BE, 0}, {0x1E00, 0x1EFE, 0}};

constexpr bool IsSign(char32_t c) {
    return c == 0xD7 || c == 0xF7 || c == 0xDF;  // × ÷, and ß, which has no capital
}

char32_t Small(char32_t c) {
    if (IsSign(c)) return c;
    for (const auto& [first, last, distance] : alphabets)
        if (c >= first && c <= last) return c + distance;
    for (const auto& [first, last, odd] : pairs)
        if (c >= first && c <= last && c % 2 == odd) return c + 1;
    return c;
}

char32_t Capital(char32_t c) {
    if (IsSign(c)) return c;
    for (const auto& [first, last, distance] : alphabets)
        if (c >= first + distance && c <= last + distance) return c - distance;
    for (const auto& [first, last, odd] : pairs)
        if (c > first && c <= last + 1 && c % 2 != odd) return c - 1;
    return c;
}

template <class Change>
std::string Changed(std::string_view text, const Change& change) {
    std::string changed;
    while (!text.empty()) AppendCharacter(changed, change(TakeCharacter(text)));
    return changed;
}
}

std::string InCapitals(std::string_view text) {
    return Changed(text, Capital);
}

std::string InSmallLetters(std::string_view text) {
    return Changed(text, Small);
}
