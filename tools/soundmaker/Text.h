#pragma once

#include <filesystem>
#include <functional>
#include <istream>
#include <map>
#include <string>

// What recipes, scores and scripts have in common: each line is an entry of its own, "# " begins a comment, and errors name file and line.
void ReadLines(const std::filesystem::path& file, const std::function<void(const std::string& line)>& read);
[[noreturn]] void Expected(const std::string& what, const std::string& found);
float ReadNumber(std::istream& words);

// How loud each kind of sound is, in LUFS: one table for all.
using LoudnessTable = std::map<std::string, float>;
LoudnessTable ReadLoudnessTable(const std::filesystem::path& file);
float ReadLoudness(std::istream& words, const LoudnessTable& table);  // of "shot", or of "shot -2", which is 2 softer than shots are
