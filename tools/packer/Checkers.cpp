/*
 * Finds mistakes in the text of a content file with a function chosen by the file's extension.
 * JSON and scenes go through a parser that throws, so they report one mistake at a time, while a
 * text file is read to its end and can report several. An empty list means that the file passed.
 */
#include "tools/packer/Checkers.h"

#include <algorithm>
#include <nlohmann/json.hpp>
#include <set>
#include <sstream>

#include "engine/content/SceneText.h"

using Mistakes = std::vector<std::string>;

static Mistakes CheckJson(const std::string& file, std::string_view text) {
    try {
        (void)nlohmann::json::parse(text, nullptr, /*allow_exceptions=*/true, /*ignore_comments=*/true);
        return {};
    } catch (const nlohmann::json::parse_error& error) {
        const auto line = 1 + std::ranges::count(text.substr(0, std::min(error.byte, text.size())), '\n');
        return {file + ":" + std::to_string(line) + ": " + error.what()};
    }
}

// Checks only the syntax. The game itself knows whether the components and fields exist.
static Mistakes CheckScene(const std::string& file, std::string_view text) {
    try {
        SceneText::Read(file, text);
        return {};
    } catch (const ContentMistake& mistake) {
        return {mistake.what()};
    }
}

// Each line is "key = text". The game ignores everything after a second "=".
static Mistakes CheckTexts(const std::string& file, std::string_view text) {
    Mistakes mistakes;
    std::set<std::string> keys;
    std::istringstream lines{std::string(text)};
    int number = 0;
    for (std::string line; std::getline(lines, line);) {
        const std::string place = file + ":" + std::to_string(++number) + ": ";
        // The line is already counted above, so skipped lines don't shift the numbers of later
        // mistakes.
        if (line.size() < 2 || line[0] == '#') continue;  // the game skips these, too
        const auto signs = std::ranges::count(line, '=');
        if (signs != 1) mistakes.push_back(place + (signs == 0 ? "expected key = text" : "a text can't hold \"=\""));
        // The key ends at the first space, tab or "=". A line with none of them is a key as a
        // whole.
        const std::string key = line.substr(0, line.find_first_of(" \t="));
        if (!keys.insert(key).second) mistakes.push_back(place + key + " stands here a second time");
    }
    return mistakes;
}

const std::map<std::string, Checker>& Checkers() {
    static const std::map<std::string, Checker> checkers = {
        {"json", CheckJson},
        {"scene", CheckScene},
        {"template", CheckScene},
        {"txt", CheckTexts},
    };
    return checkers;
}
