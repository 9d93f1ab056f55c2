#pragma once

#include <optional>
#include <string>
#include <string_view>

// Encodes a value of a query or form, or one step of a path. Letters, digits and the `plain` signs stay as they are.
std::string UrlEncoded(std::string_view text, std::string_view plain = "-_.");
std::optional<std::string> UrlDecoded(std::string_view text);  // a plus is a space; none if a percent code is broken
