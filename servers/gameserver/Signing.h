#pragma once
#include <initializer_list>
#include <string>
#include <string_view>

// Lower-case hexadecimal SHA-512 of the parts, one straight after the other.
std::string Digest(std::initializer_list<std::string_view> parts);

// Compares in a time that doesn't tell how much of a guess was right.
bool SameSecret(std::string_view a, std::string_view b);

// Bytes of the system's random source, in hexadecimal.
std::string RandomSecret(int bytes);
