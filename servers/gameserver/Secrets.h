#pragma once
#include <string>
#include <string_view>

// Compares in constant time, so that the time doesn't tell how much of a guess was right.
bool SameSecret(std::string_view a, std::string_view b);

// Random bytes from the system, in hexadecimal.
std::string RandomSecret(int bytes);
