#pragma once
#include <array>
#include <string_view>

// One of the languages that the game is played in.
struct Language {
    int index;                // in the game's list, which begins with 1
    const char* code;         // in catalogues, and in the file names of translations
    const char* tag;          // as browsers name it
    const char* digitGroups;  // between thousands
    const char* colon;        // between a label and its value

    static Language English();
    static Language OfBrowser(std::string_view acceptLanguage);  // the first in "Accept-Language" that the game has, or English
};

inline constexpr std::array<Language, 10> languages = {{
    {2, "en", "en", ",", ": "},
    {1, "ru", "ru", "\u00a0", ": "},
    {3, "de", "de", ".", ": "},
    {4, "fr", "fr", "\u00a0", "\u00a0: "},
    {6, "it", "it", ".", ": "},
    {7, "es", "es", ".", ": "},
    {5, "cn", "zh", ",", "："},
    {10, "jp", "ja", ",", "："},
    {8, "kr", "ko", ",", ": "},
    {9, "vn", "vi", ".", ": "},
}};
