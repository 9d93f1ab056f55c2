#pragma once

#include <filesystem>
#include <optional>
#include <string>
#include <vector>

// What the command line asks for.
struct HostOptions {
    struct Screenshot {
        double seconds = 0;
        std::filesystem::path file;
    };

    bool window = true;
    int width = 1280, height = 720;
    bool touch = false;
    bool handheld = false;
    std::optional<double> seconds;  // after which the program ends by itself
    bool fast = false;              // 1/60 s per frame, as fast as possible
    double pictures = 60;           // per second, at most
    bool offline = false;
    std::optional<unsigned> seed;  // for everything random in the game
    bool checkContent = false;     // reads all scenes and templates, reports their mistakes and ends
    bool asRelease = false;        // a development build behaves as a released one
    std::string consent;           // "accept", "cancel" or "fail": answers all questions of the stand-ins
    std::string link;              // that opened the game
    std::string page;              // "vk", "ok", "mail" or "fb": the network whose web page the game runs in
    std::filesystem::path input, settings, data, soundRecord;
    std::vector<Screenshot> screenshots;  // sorted by time

    static const char* const usage;
    static HostOptions Parse(const std::vector<std::string>& arguments);  // throws std::runtime_error that says what was expected
};
