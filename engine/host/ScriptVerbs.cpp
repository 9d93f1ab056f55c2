#include "engine/host/ScriptVerbs.h"

#include "engine/device/Device.h"
#include "engine/device/Files.h"
#include "engine/host/FrameLoop.h"
#include "engine/objects/Scenes.h"
#include "engine/sprites/TextMesh.h"
#include "engine/widgets/Widgets.h"

#include <algorithm>
#include <csignal>
#include <cstdlib>

namespace {
// Each verb gets the words that follow it. It returns why it can't be done yet, or an empty text once it is done.
using Words = const std::vector<std::string>&;

// The shown objects whose path ends in `name`.
std::vector<Ref<SceneObject>> ShownAs(const std::string& name) {
    std::vector<Ref<SceneObject>> found;
    for (const auto& root : Scenes::Roots()) {
        if (!root->Shown()) continue;
        auto objects = root->Below();
        objects.push_back(root);
        for (const auto& object : objects)
            // The path decides. The name alone only rules out most objects quickly.
            if (name.ends_with(object->name) && ("/" + object->Path()).ends_with("/" + name)) found.push_back(object);
    }
    return found;
}

// Replaces non-breaking spaces by ordinary ones, because they look the same to a player.
std::string AsRead(std::string text) {
    constexpr std::string_view noBreak = "\u00A0";
    for (size_t at; (at = text.find(noBreak)) != text.npos;) text.replace(at, noBreak.size(), " ");
    return text;
}

std::string Reads(const std::string& name, const std::string& part) {
    std::string others;
    for (const auto& object : ShownAs(name)) {
        for (const auto& label : object->GetBelow<TextMesh>()) {
            const std::string text = AsRead(label->text);
            if (text.find(part) != text.npos) return {};
            others += " '" + text + "'";
        }
    }
    return others.empty() ? "no text is shown at " + name : name + " doesn't read '" + part + "' but" + others;
}

// Programs whose data folders lie side by side see each other's signals. A signal stays, so others may also expect it later.
std::filesystem::path SignalFile(const std::string& name) {
    return Device::DataFolder().parent_path() / (name + ".signal");
}

std::string SavePicture(const std::string& file) {
    return FrameLoop::current->Picture().SavePng(file) ? "" : "can't write " + file;
}

// Always succeeds; whatever it finds is logged as an error.
std::string Proofread(Words) {
    for (const std::string& crowded : Widgets::CrowdedTexts()) Log::Error(crowded);
    return {};
}

std::string HasSize(Words words) {
    const Window& window = FrameLoop::current->window;
    const std::string size = std::to_string(window.Width()) + "x" + std::to_string(window.Height());
    return size == words[0] ? "" : "the size is " + size;
}

std::string Say(Words words) {
    Log::Info("The script says: " + words[0]);
    return {};
}

std::string Away(Words words) {
    char* end = nullptr;
    const double seconds = std::strtod(words[0].c_str(), &end);
    if (*end || !(seconds >= 0)) return "expected a number of seconds, not '" + words[0] + "'";
    return FrameLoop::current->BeAway(seconds) ? "" : "the player is away";  // true only once the player is back
}

std::string End(Words) {
    FrameLoop::current->ending = FrameLoop::Ending::Certain;  // the game can't cancel it
    return {};
}

std::string Kill(Words) {
    std::raise(SIGKILL);
    return {};
}
}

ScriptVerbs::ScriptVerbs()
    : listener([this](const Log::Line& line) {
          const std::lock_guard lock(mutex);
          unread.push_back(line.text);
      }) {}

InputScript::Verbs ScriptVerbs::All() {
    return {
        // Each verb names the number of words that follow it.
        {"expect shown", {1, [](Words words) { return ShownAs(words[0]).empty() ? words[0] + " is not shown" : ""; }}},
        {"expect hidden", {1, [](Words words) { return ShownAs(words[0]).empty() ? "" : words[0] + " is shown"; }}},
        {"expect text", {2, [](Words words) { return Reads(words[0], words[1]); }}},
        {"expect scene", {1, [](Words words) { return Scenes::ActiveName() == words[0] ? "" : "the scene is " + Scenes::ActiveName(); }}},
        {"expect log", {1, [this](Words words) { return Logged(words[0]); }}},
        {"expect signal", {1, [](Words words) { return exists(SignalFile(words[0])) ? "" : "nobody has signalled " + words[0]; }}},
        {"signal", {1, [](Words words) { return Files::Write(SignalFile(words[0]), ""); }}},
        {"expect size", {1, HasSize}},
        {"proofread", {0, Proofread}},
        {"say", {1, Say}},
        {"point", {1, [this](Words words) { return PointAt(words[0]); }}},
        {"picture", {1, [](Words words) { return SavePicture(words[0]); }}},
        {"away", {1, Away}},
        {"end", {0, End}},
        {"kill", {0, Kill}},
    };
}

std::string ScriptVerbs::Logged(const std::string& part) {
    const std::lock_guard lock(mutex);
    const auto found = std::ranges::find_if(unread, [&](const std::string& line) { return line.find(part) != line.npos; });
    if (found == unread.end()) return "the log doesn't say '" + part + "'";
    unread.erase(unread.begin(), found + 1);
    return {};
}

std::string ScriptVerbs::PointAt(const std::string& widget) {
    const auto place = InputScript::findWidget(widget);
    if (place != std::exchange(lastPlace, place)) return widget + " still moves";
    if (!place) return InputScript::whyNotFound(widget);
    const int fromTop = FrameLoop::current->window.Height() - int(place->y);
    // tests/rounds/run reads this line and moves the real mouse there.
    Log::Info("The script points at " + std::to_string(int(place->x)) + " " + std::to_string(fromTop));
    lastPlace.reset();
    return {};
}
