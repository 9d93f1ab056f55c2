#pragma once

#include <string>
#include <unordered_map>

class FontData;

using TextsByKey = std::unordered_map<std::string, std::string>;

TextsByKey EnglishTexts();  // the common ones, and the edition's own on top

// Logs what is wrong with the texts of all languages, the common ones and the edition's own. Their bundle must be open.
void CheckTexts();

// Logs the keys that a language lacks or has too many, whose places for parameters differ, or whose letters the font doesn't have.
void CheckLanguage(const std::string& file, const TextsByKey& texts, const TextsByKey& english, const FontData& font);
