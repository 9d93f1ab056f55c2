#pragma once

#include <string>
#include <string_view>

// Texts for players, in Latin and Cyrillic letters with all their signs. Format.h has Uppered and Lowered for names in data.
std::string InCapitals(std::string_view text);
std::string InSmallLetters(std::string_view text);
