#pragma once

#include <string>
#include <string_view>

// Removes the first character from the text and returns it. Each invalid byte gives one U+FFFD.
char32_t TakeCharacter(std::string_view& text);
void AppendCharacter(std::string& text, char32_t character);

int CharacterCount(std::string_view text);
std::string FirstCharacters(std::string_view text, int count);
