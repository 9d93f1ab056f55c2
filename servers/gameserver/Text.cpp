#include "servers/gameserver/Text.h"

#include <algorithm>

#include "engine/base/Utf8.h"

struct Range {
    char32_t first, last;
};

template <size_t count>
static bool IsIn(const Range (&ranges)[count], char32_t c) {
    return std::ranges::any_of(ranges, [&](const Range& range) { return c >= range.first && c <= range.last; });
}

// Blanks, joiners, fillers, variation selectors and tags: characters that show nothing themselves.
static bool IsInvisible(char32_t c) {
    static constexpr Range ranges[] = {{0xa0, 0xa0},     {0xad, 0xad},     {0x34f, 0x34f},    {0x61c, 0x61c},   {0x115f, 0x1160},
                                       {0x17b4, 0x17b5}, {0x180b, 0x180f}, {0x2000, 0x200f},  {0x2028, 0x202f}, {0x205f, 0x206f},
                                       {0x2800, 0x2800}, {0x3000, 0x3000}, {0x3164, 0x3164},  {0xfe00, 0xfe0f}, {0xfeff, 0xfeff},
                                       {0xffa0, 0xffa0}, {0xfff0, 0xffff}, {0xe0000, 0xe0fff}};
    return IsControl(c) || IsIn(ranges, c);
}

// Marks on the letter before them, in the scripts in which people pile them up.
static bool IsAccent(char32_t c) {
    static constexpr Range ranges[] = {{0x300, 0x36f},   {0x483, 0x489},   {0x591, 0x5bd},  {0x610, 0x61a},   {0x64b, 0x65f},
                                       {0xe31, 0xe31},   {0xe34, 0xe3a},   {0xe47, 0xe4e},  {0x1ab0, 0x1aff}, {0x1dc0, 0x1dff},
                                       {0x20d0, 0x20ff}, {0x3099, 0x309a}, {0xfe20, 0xfe2f}};
    return IsIn(ranges, c);
}

static int MostAccentsOnALetter(const std::u32string& characters) {
    int most = 0, here = 0;
    for (char32_t c : characters) most = std::max(most, here = IsAccent(c) ? here + 1 : 0);
    return most;
}

static bool IsFit(std::string_view text, size_t longest, bool (*isBarred)(char32_t)) {
    std::optional<std::u32string> characters = Characters(text);
    return characters && characters->size() <= longest && std::ranges::none_of(*characters, isBarred) &&
           std::ranges::none_of(*characters, IsDirection) && MostAccentsOnALetter(*characters) <= 2 &&  // Vietnamese needs two
           std::ranges::any_of(*characters, [](char32_t c) { return c != ' ' && !IsInvisible(c); });
}

bool IsMessage(std::string_view text, size_t longest) {
    return IsFit(text, longest, [](char32_t c) { return IsControl(c) && c != '\n' && c != '\r'; });
}

bool IsLine(std::string_view text, size_t longest) {
    return IsFit(text, longest, IsControl);
}

bool IsName(std::string_view text, size_t longest) {
    return IsFit(text, longest, IsInvisible) && text.front() != ' ' && text.back() != ' ';
}
