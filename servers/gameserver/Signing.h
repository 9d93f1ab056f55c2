#pragma once
#include <string>
#include <string_view>

#include "engine/net/Digest.h"

// Compares in a time that doesn't tell how much of a guess was right.
bool SameSecret(std::string_view a, std::string_view b);

// Bytes of the system's random source, in hexadecimal.
std::string RandomSecret(int bytes);
