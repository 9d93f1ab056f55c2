#pragma once

#include <string>

// Numbers as the player's country writes them.
namespace MiscTools {
std::string GetCultureSpecificFormatOfNumber(long long number);  // for the player: "1,234,567"
}
