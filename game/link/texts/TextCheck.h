#pragma once

#include <string>
#include <unordered_map>

class FontData;

using TextsByKey = std::unordered_map<std::string, std::string>;

TextsByKey EnglishTexts();  // the common ones, with the edition's own in place of some

// Logs errors in the texts of all languages, both the common ones and the edition's own. Their bundle must be open.
void CheckTexts();

// Logs missing and superfluous keys, and texts whose parameters differ from the English ones or whose letters the font lacks.
void CheckLanguage(const std::string& file, const TextsByKey& texts, const TextsByKey& english, const FontData& font);
