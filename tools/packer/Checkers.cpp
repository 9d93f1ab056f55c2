#include "tools/packer/Checkers.h"

#include <algorithm>
#include <nlohmann/json.hpp>

#include "engine/content/SceneText.h"

using Mistakes = std::vector<std::string>;

static Mistakes CheckJson(const std::string& file, std::string_view text) {
    try {
        (void)nlohmann::json::parse(text, nullptr, true, true);
        return {};
    } catch (const nlohmann::json::parse_error& error) {
        const auto line = 1 + std::ranges::count(text.substr(0, std::min(error.byte, text.size())), '\n');
        return {file + ":" + std::to_string(line) + ": " + error.what()};
    }
}

// Only the form. Whether the components and fields exist is known to the game.
static Mistakes CheckScene(const std::string& file, std::string_view text) {
    try {
        SceneText::Read(file, text);
        return {};
    } catch (const ContentMistake& mistake) {
        return {mistake.what()};
    }
}

const std::map<std::string, Checker>& Checkers() {
    static const std::map<std::string, Checker> checkers = {
        {"json", CheckJson},
        {"scene", CheckScene},
        {"template", CheckScene},
    };
    return checkers;
}
