#pragma once
#include <string_view>

// Whether a text is fit for others to read. All three allow 1 to `longest` characters, not only blanks, no marks that reverse the direction
// of text, and no more than two accents on a letter.
bool IsMessage(std::string_view text, size_t longest);  // no control characters except line breaks
bool IsLine(std::string_view text, size_t longest);     // no control characters
bool IsName(std::string_view text, size_t longest);     // no invisible characters, and no blanks at the ends
