#include <algorithm>
#include <array>
#include <cmath>
#include <cstdio>
#include <fstream>
#include <iostream>
#include <sstream>

#include "engine/sound/RecordedDevice.h"
#include "engine/sound/Sound.h"
#include "tools/soundmaker/Loudness.h"
#include "tools/soundmaker/Text.h"

// mix_meter RECORD EDITION [FOLDER]: measures how the game's sounds are mixed in a record of them, for tools/measure-sound. Run it in the
// project's folder. It prints a line with the loudness of the hangar and of the battle, the battle's median and its loudest moment, the
// peak, then the battle's music, ambience, engines and fight, and how far the voice is above the rest. It writes the battle's voice and all
// the rest into FOLDER, as raw stereo of 32-bit floats.
namespace {
using Channels = std::vector<std::vector<float>>;
namespace fs = std::filesystem;

enum Group { Music, Ambience, Engines, Fight, Voice, Other, All };

const std::map<std::string, Group> groups = {{"engine", Engines}, {"ambience", Ambience}, {"shot", Fight},
                                             {"blast", Fight},    {"hit", Fight},         {"launch", Fight}};

// Sounds of a bundle are called "edition/voices:name".
Group GroupOf(const std::string& clip) {
    if (clip.find("/music:") != clip.npos) return Music;
    if (clip.find("/voices:") != clip.npos) return Voice;
    Group group = Other;
    ReadLines("content/sounds/" + clip + ".txt", [&](const std::string& line) {
        std::istringstream words(line);
        std::string word, kind;
        if (words >> word >> kind && word == "kind" && groups.contains(kind)) group = groups.at(kind);
    });
    return group;
}

std::string ReadSound(const std::string& clip, const std::string& edition) {
    const std::string name = clip.substr(clip.find(':') + 1);
    fs::path file = "build/content/made/Sounds/" + name + ".ogg";
    if (GroupOf(clip) == Music) file = "build/content/music/" + edition + "/" + name + ".ogg";
    // The name of a spoken line begins with its language, which has a folder.
    if (GroupOf(clip) == Voice) file = "build/content/voices/" + name.substr(0, name.find('_')) + "/" + name + ".ogg";
    std::ifstream in(file, std::ios::binary);
    if (!in) throw std::runtime_error(file.string() + ": cannot be read");
    return {std::istreambuf_iterator(in), {}};
}

Channels Replay(const std::string& record, const std::string& edition, Group wanted, bool allButWanted = false) {
    std::istringstream in(record);
    MemoryDevice device(Sound::devicesVoices);
    std::map<std::string, Shared<AudioClip>> clips;
    Channels heard(2);
    const auto find = [&](const std::string& name) -> Shared<AudioClip> {
        if (wanted != All && (GroupOf(name) == wanted) == allButWanted) return {};
        if (!clips.contains(name)) clips.emplace(name, AudioClip::FromOgg(ReadSound(name, edition), name));
        return clips.at(name);
    };
    RecordedDevice::Replay(in, device, find, [&] {
        for (size_t i = 0; i < device.samples.size(); ++i) heard[i % 2].push_back(device.samples[i]);
    });
    return heard;
}

// The battle begins with the first engine. Lines of a record: "f SECONDS" is a frame, "s ... CLIP" a sound that starts.
double BattleBegins(const std::string& record) {
    std::istringstream in(record);
    double time = 0;
    for (std::string line; std::getline(in, line);) {
        if (line.starts_with("f ")) time += std::stod(line.substr(2));
        if (line.starts_with("s ") && GroupOf(line.substr(line.rfind(' ') + 1)) == Engines) return time;
    }
    throw std::runtime_error("the record has no battle: no engine is heard");
}

Channels Part(const Channels& all, double from, double until = 1e9) {
    Channels part;
    for (const auto& channel : all) {
        const auto at = [&](double time) { return std::min(ptrdiff_t(time * MemoryDevice::rate), std::ssize(channel)); };
        part.emplace_back(channel.begin() + at(from), channel.begin() + at(until));
    }
    return part;
}

double Median(std::vector<double> values) {
    if (values.empty()) return 0;
    std::ranges::nth_element(values, values.begin() + std::ssize(values) / 2);
    return values[values.size() / 2];
}

void Write(const Channels& sound, const fs::path& file) {
    std::ofstream out(file, std::ios::binary);
    for (size_t i = 0; i < sound[0].size(); ++i)
        for (const auto& channel : sound) out.write(reinterpret_cast<const char*>(&channel[i]), sizeof(float));
}

void Measure(const std::string& record, const std::string& edition, const fs::path& folder) {
    const double begin = BattleBegins(record);
    const Channels all = Replay(record, edition, All), battle = Part(all, begin);
    const std::vector<double> curve = LoudnessCurve(battle);
    constexpr double margin = 2;  // seconds at both ends of the hangar's time in which other scenes can be heard
    float peak = 0;
    for (const auto& channel : all)
        for (float sample : channel) peak = std::max(peak, std::abs(sample));

    std::printf("%-9s %6.1f %6.1f %6.1f %6.1f %6.1f", edition.c_str(), MeanLoudness(LoudnessCurve(Part(all, margin, begin - margin))),
                MeanLoudness(curve), Median(curve), Loudest(curve), 20 * std::log10(peak + 1e-9));
    for (Group group : {Music, Ambience, Engines, Fight})
        std::printf(" %6.1f", MeanLoudness(LoudnessCurve(Part(Replay(record, edition, group), begin))));

    const Channels voice = Part(Replay(record, edition, Voice), begin),
                   rest = Part(Replay(record, edition, Voice, /*allButWanted=*/true), begin);
    const std::vector<double> spoken = LoudnessCurve(voice), other = LoudnessCurve(rest);
    constexpr double softest = 10;  // LU below the loudest word; anything softer is a pause
    std::vector<double> over;
    for (size_t i = 0; i < std::min(spoken.size(), other.size()); ++i)
        if (spoken[i] > Loudest(spoken) - softest) over.push_back(spoken[i] - other[i]);
    std::printf(" %6.1f\n", Median(over));
    if (folder.empty()) return;
    Write(voice, folder / "voice.raw");
    Write(rest, folder / "rest.raw");
}
}

int main(int count, char** values) {
    if (count < 3) {
        std::cerr << "usage: mix_meter RECORD EDITION [FOLDER]" << std::endl;
        return 2;
    }
    try {
        std::ifstream in(values[1]);
        Measure({std::istreambuf_iterator(in), {}}, values[2], count > 3 ? values[3] : "");
    } catch (const std::exception& error) {
        std::cerr << error.what() << std::endl;
        return 1;
    }
}
