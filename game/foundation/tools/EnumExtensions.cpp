#include "game/foundation/tools/EnumExtensions.h"

namespace {
bool IsUpper(char c) {
    return c >= 'A' && c <= 'Z';
}
bool IsLower(char c) {
    return c >= 'a' && c <= 'z';
}
bool IsLetter(char c) {
    return IsUpper(c) || IsLower(c);
}
}

std::string EnumExtensions::ToFriendlyString(std::string_view name) {
    std::string text;
    for (size_t i = 0; i < name.size(); ++i) {
        const char before = i > 0 ? name[i - 1] : 0, here = name[i], after = i + 1 < name.size() ? name[i + 1] : 0;
        const bool beginsWord = IsUpper(here) && (!IsUpper(before) || IsLower(after));  // "HTML Page", "Battle End"
        const bool endsWord = IsLetter(before) && !IsLetter(here);                      // "Level 10"
        if (i > 0 && (beginsWord || endsWord)) text += ' ';
        text += here;
    }
    return text;
}
