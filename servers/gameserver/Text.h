#pragma once
#include <optional>
#include <string>
#include <string_view>

// The characters of UTF-8 text; none when the bytes are no UTF-8.
std::optional<std::u32string> Characters(std::string_view text);

// Text from outside as one short line of a log: no control characters, cut after 200 bytes.
std::string ForLog(std::string_view text);
