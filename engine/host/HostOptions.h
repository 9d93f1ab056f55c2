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
    std::optional<double> seconds;  // the program ends by itself
    bool fast = false;              // 1/60 s a frame, as fast as it goes
    double pictures = 60;           // a second, at most
    bool offline = false;
    std::optional<unsigned> seed;  // of the game's chance
    bool checkContent = false;     // reads all scenes and templates, tells their mistakes and ends
    bool asRelease = false;        // a development build behaves as a released one
    std::string consent;           // "accept", "cancel" or "fail": what stand-ins are answered without asking
    std::string link;              // the game was opened by this link
    std::string page;              // "vk", "ok", "mail" or "fb": the network in whose web page it runs
    std::filesystem::path input, settings, data, soundRecord;
    std::vector<Screenshot> screenshots;  // in the order of their times

    static const char* const usage;
    static HostOptions Parse(const std::vector<std::string>& arguments);  // throws std::runtime_error that says what was expected
};
