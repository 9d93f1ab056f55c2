#include <fstream>
#include <iostream>
#include <map>
#include <stdexcept>

#include "tools/voicemaker/Speech.h"

namespace {
using Path = std::filesystem::path;
using Recordings = std::map<std::string, std::string>;  // the names of the sounds, by their texts

Recordings Record(const Script& script, const Recipe& radio, const std::string& language, const Path& into) {
    Recordings recordings;
    std::ofstream list(into / ".lines");  // which file says what, for people who listen or measure
    for (const Line& line : script.lines)
        for (size_t i = 0; i < line.variants.size(); ++i) {
            const std::string name = language + "_" + line.key + "_" + std::to_string(i + 1);
            if (!recordings.emplace(line.variants[i], name).second) continue;
            ThroughRadio(Speak(script.speaker, line.variants[i], into / "scratch.wav"), radio)
                .WriteOgg(into / (name + ".ogg"), radio.quality, RadioRate);
            list << name << ".ogg " << line.variants[i] << '\n';
        }
    return recordings;
}

// The tutorial is a battle, too, so it has the battle's lines beside its own. {XX} and {edition} are filled in when the content is packed.
void WriteTemplate(const Script& script, const Recordings& recordings, const std::string& scene, const std::string& language,
                   const Path& into) {
    const std::string name = "VoiceManager" + scene + "{XX}_" + language;
    std::ofstream out(into / (name + ".template"));
    out << name << " : VoiceManager locales=[{language=" << language << " clips=[\n";
    for (const Line& line : script.lines) {
        if (!scene.starts_with(line.scene)) continue;
        out << "    {eventKey=" << line.key << " priority=" << line.priority << " intervalLimitSeconds=" << line.interval
            << " triesLimit=" << line.tries << " variantSounds=[";
        for (const std::string& variant : line.variants) out << " \"{edition}/voices:" << recordings.at(variant) << '"';
        out << "]}\n";
    }
    out << "    ]}]\n";
    out.close();
    if (!out) throw std::runtime_error((into / name).string() + ": cannot be written");
}
}

// voicemaker LOUDNESS RULES RADIO TEXTS FOLDER: records the lines of one language in a folder, with the templates that play them. LOUDNESS
// says how loud each kind of sound is, RULES when each line is said, and RADIO how the voice sounds. TEXTS has the lines.
int main(int count, char** values) {
    if (count != 6) {
        std::cerr << "usage: voicemaker LOUDNESS RULES RADIO TEXTS FOLDER" << std::endl;
        return 2;
    }
    try {
        const Path texts = values[4], into = values[5];
        const std::string language = texts.stem();
        const Script script = Script::Read(values[2], texts);
        std::filesystem::create_directories(into);
        const Recordings recordings = Record(script, Recipe::Read(values[3], ReadLoudnessTable(values[1])), language, into);
        for (const char* scene : {"Hangar", "Battle", "BattleTutorial"}) WriteTemplate(script, recordings, scene, language, into);
    } catch (const std::exception& error) {
        std::cerr << error.what() << std::endl;
        return 1;
    }
}
