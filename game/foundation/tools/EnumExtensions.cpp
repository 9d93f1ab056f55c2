/*
 * Makes text for people out of enumeration values and names. FlagNames splits a combined value
 * into the names of its bits, and ToFriendlyString puts spaces between the words of a name. Both
 * work on plain data, so that the header's templates can serve every enumeration with them.
 */
#include "game/foundation/tools/EnumExtensions.h"

#include <vector>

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

// With A = 1, B = 2, AB = 3 and C = 4, the value 7 takes C, then AB, and gives "AB, C": each name
// goes in front, so the smallest comes first. Taken bits are cleared, so A and B don't follow.
std::string EnumExtensions::FlagNames(long long value, std::span<const EnumEntry> entries) {
    // The largest first, so that a combination with a name of its own stands for its bits.
    std::vector<EnumEntry> falling(entries.begin(), entries.end());
    std::ranges::stable_sort(falling, std::greater(), &EnumEntry::value);
    std::string names;
    long long left = value;
    for (const EnumEntry& entry : falling) {
        if (entry.value == value) return std::string(entry.name);
        if (entry.value == 0 || (left & entry.value) != entry.value) continue;
        left &= ~entry.value;
        names = std::string(entry.name) + (names.empty() ? "" : ", ") + names;
    }
    return left == 0 && !names.empty() ? names : std::to_string(value);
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
