#pragma once

#include <string>
#include <string_view>

// Takes the next character off a text. Damaged bytes give U+FFFD, one at a time.
char32_t TakeCharacter(std::string_view& text);
void AppendCharacter(std::string& text, char32_t character);

int CharacterCount(std::string_view text);
std::string FirstCharacters(std::string_view text, int count);
