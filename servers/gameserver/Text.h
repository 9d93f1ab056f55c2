#pragma once
#include <optional>
#include <string>
#include <string_view>

// The characters of UTF-8 text; none when the bytes are no UTF-8.
std::optional<std::u32string> Characters(std::string_view text);

// Whether a text is fit for others to read. Each kind has 1 to `longest` characters, more than blanks, no marks that turn the
// line round, and no more than two accents on a letter.
bool IsMessage(std::string_view text, size_t longest);  // no control characters but line breaks
bool IsLine(std::string_view text, size_t longest);     // nor those
bool IsName(std::string_view text, size_t longest);     // nothing invisible at all, and no blanks at the ends

// For comparing names: Latin and Cyrillic capitals become small letters.
std::string Folded(std::string_view text);

// None when it is no Base64.
std::optional<std::string> FromBase64(std::string_view text);
