#pragma once

#include <filesystem>
#include <functional>
#include <map>
#include <string>

// What recipes, scores and scripts have in common: a line is one thing, "# " begins a comment, and mistakes are told with file and line.
void ReadLines(const std::filesystem::path& file, const std::function<void(const std::string& line)>& read);
[[noreturn]] void Expected(const std::string& what, const std::string& found);
float ReadNumber(std::istream& words);

// How loud each kind of sound is, in LUFS: one table for all.
using LoudnessTable = std::map<std::string, float>;
LoudnessTable ReadLoudnessTable(const std::filesystem::path& file);
float ReadLoudness(std::istream& words, const LoudnessTable& table);  // of "shot", or of "shot -2": two softer than shots are
