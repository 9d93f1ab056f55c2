#include "engine/models/ContentLines.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <sstream>

#include "engine/device/Log.h"

std::optional<float> ReadNumber(std::string_view word) {
    float value = 0;
    const auto [end, error] = std::from_chars(word.data(), word.data() + word.size(), value);
    const bool good = error == std::errc() && end == word.data() + word.size() && std::abs(value) < 100000;  // false for NaN, too
    return good ? std::optional(value) : std::nullopt;
}

void ForEachLine(std::string_view text, const std::string& file, const std::function<void(std::string line)>& read) {
    std::istringstream lines{std::string(text)};
    int number = 0;
    for (std::string line; std::getline(lines, line);) {
        number++;
        line.erase(std::min(line.find("# "), line.size()));
        line.erase(line.find_last_not_of(" \t\r#") + 1);  // also removes a '#' with nothing after it
        if (line.empty()) continue;

        const Log::Place place(file + ":" + std::to_string(number));  // is added to everything that is logged while the line is read
        try {
            read(line);
        } catch (const LineMistake& mistake) {
            Log::Error(mistake.what());
        }
    }
}
