#include "engine/device/Log.h"

#include <chrono>
#include <cstdio>
#include <map>
#include <mutex>

namespace Log {
namespace {
// Recursive, because a listener may log too.
std::recursive_mutex mutex;
std::vector<std::string> secrets;
std::map<int, std::function<void(const Line&)>> listeners;
int lastListener = 0;
thread_local std::string place;
const auto start = std::chrono::steady_clock::now();

std::string WithoutSecrets(std::string text) {
    for (const std::string& secret : secrets)
        for (size_t at = 0; (at = text.find(secret, at)) != std::string::npos; at += 3) text.replace(at, secret.size(), "***");
    return text;
}

void Write(Level level, std::string_view text) {
    std::lock_guard lock(mutex);
    const Line line{level, WithoutSecrets(std::string(text) + (place.empty() ? "" : " (" + place + ")"))};

    static const char* const names[] = {"", "warning: ", "error: "};
    const std::chrono::duration<double> time = std::chrono::steady_clock::now() - start;
    std::fprintf(stderr, "%8.3f %s%s\n", time.count(), names[int(level)], line.text.c_str());

    for (auto next = listeners.begin(); next != listeners.end();) (next++)->second(line);
}
}

void Info(std::string_view text) {
    Write(Level::Info, text);
}
void Warning(std::string_view text) {
    Write(Level::Warning, text);
}
void Error(std::string_view text) {
    Write(Level::Error, text);
}

void KeepSecret(std::string secret) {
    std::lock_guard lock(mutex);
    if (!secret.empty()) secrets.push_back(std::move(secret));
}

Place::Place(std::string now) : outer(std::exchange(place, std::move(now))) {}
Place::~Place() {
    place = outer;
}

Listener::Listener(std::function<void(const Line&)> hear) {
    std::lock_guard lock(mutex);
    id = ++lastListener;
    listeners[id] = std::move(hear);
}

Listener::~Listener() {
    std::lock_guard lock(mutex);
    listeners.erase(id);
}

Record::Record() : listener([this](const Line& line) { lines.push_back(line); }) {}

std::vector<Line> Record::Lines() const {
    std::lock_guard lock(mutex);
    return lines;
}

bool Record::Has(Level level, std::string_view part) const {
    for (const Line& line : Lines())
        if (line.level == level && line.text.find(part) != std::string::npos) return true;
    return false;
}
}
