#pragma once

#include <string>
#include <string_view>

// For texts that players read, in Latin and Cyrillic letters with all accents. Format.h has Uppered and Lowered for names in data.
std::string InCapitals(std::string_view text);
std::string InSmallLetters(std::string_view text);
