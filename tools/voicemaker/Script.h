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
    std::string scene;  // "Hangar", "Battle" or "BattleTutorial"
    int priority = 0;   // a line that is being said gives way to none of a lower one
    int interval = 0;   // seconds between two plays, at least
    int tries = 0;      // of so many events only the first and the last are spoken of
    std::vector<std::string> variants;
};

// All that the voice says in one language.
struct Script {
    Speaker speaker;
    std::vector<Line> lines;

    static Script Read(const std::filesystem::path& rules, const std::filesystem::path& texts);  // throws with file and line
};
