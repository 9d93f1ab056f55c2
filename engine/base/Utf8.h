#pragma once

#include <optional>
#include <string>
#include <string_view>

// Removes the first character from the text and returns it. Each invalid byte gives one U+FFFD.
char32_t TakeCharacter(std::string_view& text);
void AppendCharacter(std::string& text, char32_t character);
std::optional<std::u32string> Characters(std::string_view text);  // none if a byte is invalid

int CharacterCount(std::string_view text);
std::string FirstCharacters(std::string_view text, int count);

bool IsControl(char32_t character);    // or a line break
bool IsDirection(char32_t character);  // one that reverses the direction of everything after it
