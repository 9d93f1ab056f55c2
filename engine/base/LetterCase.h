#pragma once

#include <string>
#include <string_view>

// For texts that players read, in Latin and Cyrillic letters with all accents. The game server stores clans' names in small letters: if
// InSmallLetters changes, its tables need another step like FoldNamesOfClans.
std::string InCapitals(std::string_view text);
std::string InSmallLetters(std::string_view text);
