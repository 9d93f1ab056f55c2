#include "tools/voicemaker/Script.h"

#include <algorithm>
#include <fstream>
#include <functional>
#include <sstream>
#include <stdexcept>

namespace {
void Require(bool holds, const std::string& complaint) {
    if (!holds) throw std::runtime_error(complaint);
}

// Hands over the first word and the rest of each line that is neither empty nor a comment.
void ReadLines(const std::filesystem::path& file, const std::function<void(const std::string&, std::istream&)>& read) {
    std::ifstream in(file);
    Require(in.is_open(), file.string() + ": cannot be read");
    int number = 0;
    for (std::string text; std::getline(in, text);) {
        ++number;
        std::istringstream words(text.substr(0, text.find('#')));
        try {
            if (std::string first; words >> first) read(first, words);
        } catch (const std::exception& error) {
            throw std::runtime_error(file.string() + ":" + std::to_string(number) + ": " + error.what());
        }
    }
}
}

Script Script::Read(const std::filesystem::path& rules, const std::filesystem::path& texts) {
    Script script;
    auto& [speaker, lines] = script;
    const auto find = [&script](const std::string& key) { return std::ranges::find(script.lines, key, &Line::key); };

    // 1. Which lines there are.
    ReadLines(rules, [&](const std::string& key, std::istream& words) {
        Line line;
        line.key = key;
        Require(bool(words >> line.scene >> line.priority >> line.interval >> line.tries), "expected scene, priority, interval and tries");
        Require(line.scene == "Hangar" || line.scene == "Battle" || line.scene == "BattleTutorial", "there is no scene " + line.scene);
        Require(find(key) == lines.end(), key + " has a rule already");
        lines.push_back(line);
    });

    // 2. Their words.
    ReadLines(texts, [&](const std::string& key, std::istream& words) {
        if (key == "speaker")
            return Require(bool(words >> speaker.voice >> speaker.wordsAMinute >> speaker.pitch), "expected voice, speed and pitch");
        const auto line = find(key);
        Require(line != lines.end(), key + " has no rule in " + rules.filename().string());
        for (std::string variant; std::getline(words >> std::ws, variant, '|');)
            line->variants.push_back(variant.substr(0, variant.find_last_not_of(' ') + 1));
    });

    Require(!speaker.voice.empty(), texts.string() + ": names no speaker");
    for (const Line& line : lines) Require(!line.variants.empty(), texts.string() + ": has no words for " + line.key);
    return script;
}
