#pragma once

#include <filesystem>
#include <string>
#include <vector>

// Who speaks: flite or espeak-ng, with options that choose its voice.
struct Speaker {
    std::string program;
    std::vector<std::string> options;
};

// What is said about one event, and how often.
struct Line {
    std::string key;
    std::string scene;                          // "Hangar", "Battle" or "BattleTutorial"
    int priority = 0, interval = 0, tries = 0;  // as VoiceClip has them: seconds between two plays; of so many requests two pass
    std::vector<std::string> variants;
};

// All that the voice says in one language.
struct Script {
    Speaker speaker;
    std::vector<Line> lines;

    static Script Read(const std::filesystem::path& rules, const std::filesystem::path& texts);  // throws with file and line
};
