/*
 * Reads the line-based text files of the sound tools. ReadLines hands each line that has content
 * to a callback, which takes it apart with the other functions; these throw through Expected
 * without knowing where they are, and ReadLines adds the place.
 */
#include "tools/soundmaker/Text.h"

#include <fstream>
#include <sstream>
#include <stdexcept>

void ReadLines(const std::filesystem::path& file, const std::function<void(const std::string& line)>& read) {
    std::ifstream in(file);
    if (!in) throw std::runtime_error(file.string() + ": cannot be read");
    int number = 0;
    for (std::string line; std::getline(in, line);) {
        // Counted before blank lines are skipped, so the number matches the one in an editor.
        ++number;
        line = line.starts_with('#') ? "" : line.substr(0, line.find("# "));  // a note's sharp has no space after it
        if (line.find_first_not_of(" \t\r") == line.npos) continue;
        try {
            read(line);
        } catch (const std::exception& error) {
            throw std::runtime_error(file.string() + ":" + std::to_string(number) + ": " + error.what());
        }
    }
}

void Expected(const std::string& what, const std::string& found) {
    throw std::runtime_error("expected " + what + (found.empty() ? "" : ", found \"" + found + "\""));
}

float ReadNumber(std::istream& words) {
    std::string word;
    words >> word;
    size_t used = 0;
    float value = 0;
    try {
        value = std::stof(word, &used);
    } catch (const std::exception&) {
    }
    // If stof throws, `used` is still 0. "12x" is refused as well, since 2 of its 3 characters
    // were used.
    if (used == 0 || used != word.size()) Expected("a number", word);
    return value;
}

LoudnessTable ReadLoudnessTable(const std::filesystem::path& file) {
    LoudnessTable table;
    ReadLines(file, [&](const std::string& line) {
        std::istringstream words(line);
        std::string kind;
        words >> kind;
        table[kind] = ReadNumber(words);
    });
    return table;
}

float ReadLoudness(std::istream& words, const LoudnessTable& table) {
    std::string kind;
    words >> kind;
    const auto found = table.find(kind);
    if (found == table.end()) Expected("a kind of the table of loudness", kind);
    // Skipping blanks first keeps a space at the end from counting as a number. With shot at -14,
    // "shot -2" gives -16.
    return found->second + ((words >> std::ws).eof() ? 0 : ReadNumber(words));
}
