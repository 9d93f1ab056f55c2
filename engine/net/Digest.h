#pragma once

#include <initializer_list>
#include <string>
#include <string_view>

#include "engine/net/Bytes.h"

std::string ToHex(ByteView bytes);  // lower case

// SHA-512 of the concatenated parts, in hexadecimal.
std::string Digest(std::initializer_list<std::string_view> parts);
