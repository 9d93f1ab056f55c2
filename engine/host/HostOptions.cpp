#include "engine/host/HostOptions.h"

#include <algorithm>
#include <charconv>
#include <cstdio>
#include <cstdlib>
#include <stdexcept>

const char* const HostOptions::usage =
    "  --no-window              runs in memory, for scripts and screenshots\n"
    "  --size 1280x720          the size of the picture\n"
    "  --touch                  shows the touch controls, and the mouse is a finger\n"
    "  --handheld               the same, with a phone's settings, so that a script can steer by tilt\n"
    "  --seconds N              ends after that many seconds\n"
    "  --fast                   runs as fast as it can, with 1/60 s for each frame; only with --offline\n"
    "  --pictures N             shows at most N pictures a second, like a slow phone\n"
    "  --offline                battles against bots, without the room server\n"
    "  --seed N                 seeds all randomness; with --fast, the same input repeats the same battle\n"
    "  --input FILE             plays a script (content/input/README.md)\n"
    "  --screenshot SECONDS:FILE  saves a screenshot at that time; can be repeated\n"
    "  --record-sound FILE      records all sounds, for tools/measure-sound\n"
    "  --settings FILE          the file that names the servers\n"
    "  --data FOLDER            the folder for the player's data\n"
    "  --consent accept|cancel|fail  answers for the player when the store, an ad or a social network would ask\n"
    "  --link ADDRESS           starts as if this link had opened the game\n"
    "  --page vk|ok|mail|fb     runs as if inside this network's web page\n"
    "  --as-release             makes a development build count events and sign in, like a released one\n"
    "  --version                prints the version, and the commit that it was built from\n"  // main does that before Host::Run
    "  --check-content          lists all mistakes in scenes and templates, and exits with 1 if there are any\n";

namespace {
double ToSeconds(const std::string& text, const std::string& option) {
    char* end = nullptr;
    const double seconds = std::strtod(text.c_str(), &end);
    if (text.empty() || *end || !(seconds >= 0)) throw std::runtime_error(option + " expects a number of seconds, not '" + text + "'");
    return seconds;
}

double ToPictures(const std::string& text) {
    int pictures = 0;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), pictures);
    if (error != std::errc() || *end || pictures < 1 || pictures > 60)
        throw std::runtime_error("--pictures expects 1 to 60 a second, not '" + text + "'");
    return pictures;
}

unsigned ToSeed(const std::string& text) {
    unsigned seed = 0;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), seed);
    if (error != std::errc() || *end) throw std::runtime_error("--seed expects a whole number, not '" + text + "'");
    return seed;
}

std::string OneOf(const std::string& choices, const std::string& text, const std::string& option) {
    if (text.find('|') == text.npos && ("|" + choices + "|").find("|" + text + "|") != text.npos) return text;
    throw std::runtime_error(option + " expects " + choices + ", not '" + text + "'");
}
}

HostOptions HostOptions::Parse(const std::vector<std::string>& arguments) {
    HostOptions options;
    for (size_t i = 0; i < arguments.size(); ++i) {
        const std::string& option = arguments[i];
        const auto value = [&] {
            return i + 1 < arguments.size() ? arguments[++i] : throw std::runtime_error(option + " expects a value");
        };

        if (option == "--no-window")
            options.window = false;
        else if (option == "--touch")
            options.touch = true;
        else if (option == "--handheld")
            options.touch = options.handheld = true;
        else if (option == "--fast")
            options.fast = true;
        else if (option == "--offline")
            options.offline = true;
        else if (option == "--check-content")
            options.checkContent = true;
        else if (option == "--as-release")
            options.asRelease = true;
        else if (option == "--consent")
            options.consent = OneOf("accept|cancel|fail", value(), option);
        else if (option == "--page")
            options.page = OneOf("vk|ok|mail|fb", value(), option);
        else if (option == "--link")
            options.link = value();
        else if (option == "--input")
            options.input = value();
        else if (option == "--settings")
            options.settings = value();
        else if (option == "--data")
            options.data = value();
        else if (option == "--record-sound")
            options.soundRecord = value();
        else if (option == "--seconds")
            options.seconds = ToSeconds(value(), option);
        else if (option == "--pictures")
            options.pictures = ToPictures(value());
        else if (option == "--seed")
            options.seed = ToSeed(value());
        else if (option == "--size") {
            const std::string size = value();
            int length = 0;
            const int found = std::sscanf(size.c_str(), "%dx%d%n", &options.width, &options.height, &length);
            const bool usable = found == 2 && size_t(length) == size.size() && std::min(options.width, options.height) >= 16 &&
                                std::max(options.width, options.height) <= 8192;
            if (!usable) throw std::runtime_error("--size expects width and height, as in 1280x720, not '" + size + "'");
        } else if (option == "--screenshot") {
            const std::string text = value();
            const size_t colon = text.find(':');
            if (colon == text.npos || colon + 1 == text.size())
                throw std::runtime_error("--screenshot expects a time and a file, as in 5:battle.png, not '" + text + "'");
            options.screenshots.push_back({ToSeconds(text.substr(0, colon), option), text.substr(colon + 1)});
        } else
            throw std::runtime_error("there is no option '" + option + "'");
    }
    if (options.fast && !options.offline) throw std::runtime_error("--fast goes only with --offline: servers keep real time");
    std::ranges::sort(options.screenshots, {}, &Screenshot::seconds);
    return options;
}
