#include "game/battle/course/PeerText.h"

#include "engine/base/Utf8.h"

std::string PeerText(std::string_view text) {
    std::string line;
    for (int left = 40; left > 0 && !text.empty(); --left)
        if (const char32_t character = TakeCharacter(text); !IsControl(character) && !IsDirection(character))
            AppendCharacter(line, character);
    return line;
}
