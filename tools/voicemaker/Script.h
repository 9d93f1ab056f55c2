#pragma once

#include <filesystem>
#include <string>
#include <vector>

// The program that speaks, flite or espeak-ng, with options that choose its voice.
struct Speaker {
    std::string program;
    std::vector<std::string> options;
};

// What is said about one event, and how often.
struct Line {
    std::string key;
    std::string scene;  // "Hangar", "Battle" or "BattleTutorial"
    int priority = 0;   // one of a lower priority doesn't interrupt it
    int interval = 0;   // the least number of seconds between two plays
    int tries = 0;      // of so many events, only the first and the last are announced; 0: all are
    std::vector<std::string> variants;
};

// All that the voice says in one language.
struct Script {
    Speaker speaker;
    std::vector<Line> lines;

    static Script Read(const std::filesystem::path& rules, const std::filesystem::path& texts);  // throws with file and line
};
