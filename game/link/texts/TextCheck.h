#pragma once

#include <string>
#include <unordered_map>

class FontData;

// Logs what is wrong with the texts of each language that the content has. Their bundle must be open.
void CheckTexts();

// Logs the keys that a language lacks or has too many, whose places for parameters differ, or whose letters the font doesn't have.
void CheckLanguage(const std::string& name, const std::unordered_map<std::string, std::string>& texts,
                   const std::unordered_map<std::string, std::string>& english, const FontData& font);
