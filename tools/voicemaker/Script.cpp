/*
 * Builds a Script from two text files, one line per entry. The rules file is read first and
 * creates the lines; the texts file then names the speaker and adds words to lines found by key,
 * so that order must stay. Whatever breaks the format throws, and no half-filled Script is
 * returned.
 */
#include "tools/voicemaker/Script.h"

#include <algorithm>
#include <functional>
#include <sstream>
#include <stdexcept>

#include "tools/soundmaker/Text.h"

namespace {
void Require(bool holds, const std::string& complaint) {
    if (!holds) throw std::runtime_error(complaint);
}

// Calls `read` with the first word of each line and the rest of it.
void ReadEntries(const std::filesystem::path& file, const std::function<void(const std::string&, std::istream&)>& read) {
    ReadLines(file, [&](const std::string& line) {
        std::istringstream words(line);
        std::string first;
        words >> first;
        read(first, words);
    });
}
}

Script Script::Read(const std::filesystem::path& rules, const std::filesystem::path& texts) {
    Script script;
    auto& [speaker, lines] = script;
    // A linear search by key; the iterator it returns holds only until the next push_back into
    // lines.
    const auto find = [&script](const std::string& key) { return std::ranges::find(script.lines, key, &Line::key); };

    // 1. Which lines there are.
    ReadEntries(rules, [&](const std::string& key, std::istream& words) {
        Line line;
        line.key = key;
        Require(bool(words >> line.scene >> line.priority >> line.interval >> line.tries), "expected scene, priority, interval and tries");
        Require(line.scene == "Hangar" || line.scene == "Battle" || line.scene == "BattleTutorial", "there is no scene " + line.scene);
        Require(find(key) == lines.end(), key + " has a rule already");
        lines.push_back(line);
    });

    // 2. Their words.
    ReadEntries(texts, [&](const std::string& key, std::istream& words) {
        // This word is reserved: a rule with the key "speaker" would never get words and would
        // fail the last check.
        if (key == "speaker") {
            words >> speaker.program;
            for (std::string option; words >> option;) speaker.options.push_back(option);
            return Require(speaker.program == "flite" || speaker.program == "espeak-ng", "expected flite or espeak-ng, and its options");
        }
        const auto line = find(key);
        Require(line != lines.end(), key + " has no rule in " + rules.filename().string());
        // "Hello there | Hi" gives "Hello there" and "Hi": std::ws drops blanks in front, substr
        // the spaces behind. A key on several lines collects the variants of all of them.
        for (std::string variant; std::getline(words >> std::ws, variant, '|');)
            line->variants.push_back(variant.substr(0, variant.find_last_not_of(' ') + 1));
    });

    // These checks wait for the end of the texts, whose entries may come in any order.
    Require(!speaker.program.empty(), texts.string() + ": names no speaker");
    for (const Line& line : lines) Require(!line.variants.empty(), texts.string() + ": has no words for " + line.key);
    return script;
}
