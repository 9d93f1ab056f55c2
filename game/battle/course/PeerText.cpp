#include "game/battle/course/PeerText.h"

#include "engine/base/Utf8.h"

// Control characters, line breaks, and characters that change the writing direction.
static bool IsBarred(char32_t c) {
    return c < 0x20 || (c >= 0x7F && c < 0xA0) || c == 0x61C || c == 0x200E || c == 0x200F || (c >= 0x2028 && c <= 0x202E) ||
           (c >= 0x2066 && c <= 0x2069);
}

std::string PeerText(std::string_view text) {
    std::string line;
    for (int left = 40; left > 0 && !text.empty(); --left)
        if (const char32_t character = TakeCharacter(text); !IsBarred(character)) AppendCharacter(line, character);
    return line;
}
