/*
 * Sends each line that passes the thread's quota through one function, Write, which adds the
 * place, masks the secrets, prints to the standard error stream and then calls the listeners. One
 * mutex guards the secrets, the listeners, the expected errors and the lines of every Record. The
 * current place and quota belong to a thread instead, and scoped objects set and restore them.
 * Tests read a Record, and the errors they look for there are left out of UnexpectedErrors.
 */
#include "engine/device/Log.h"

#include <unistd.h>

#include <algorithm>
#include <cassert>
#include <chrono>
#include <cmath>
#include <cstdio>
#include <map>
#include <mutex>
#include <utility>

#include "engine/device/LogQuota.h"
#include "engine/device/UnexpectedErrors.h"

namespace Log {
namespace {
// Recursive, because a listener may log too.
std::recursive_mutex mutex;
std::vector<std::string> secrets;
std::vector<std::string> expected;  // parts of error texts, for UnexpectedErrors
// Ordered by id, and ids grow, so listeners hear a line in the order in which they were added.
std::map<int, std::function<void(const Line&)>> listeners;
int lastListener = 0;
thread_local std::string place;
thread_local Quota* quota = nullptr;
// A steady clock, so the printed times don't jump when the system's clock is set.
const auto start = std::chrono::steady_clock::now();

std::string WithoutSecrets(std::string text) {
    constexpr std::string_view mask = "***";
    // The search goes on behind the mask. If it began at the same place again, a secret such as
    // "*" would be found in its own mask forever.
    for (const std::string& secret : secrets)
        for (size_t at = 0; (at = text.find(secret, at)) != std::string::npos; at += mask.size()) text.replace(at, secret.size(), mask);
    return text;
}

// "<color=green>text</color>" is green on a terminal, and plain text in a file.
std::string ForConsole(std::string text) {
    static const bool isTerminal = isatty(STDERR_FILENO);
    static constexpr std::string_view colours[] = {"black", "red", "green", "yellow", "blue", "magenta", "cyan", "white"};
    constexpr std::string_view opening = "<color=", closing = "</color>";

    // Each pass removes one opening mark, so the loop ends. A mark without its ">" ends it too,
    // and stays in the text.
    for (size_t at, end; (at = text.find(opening)) != text.npos && (end = text.find('>', at)) != text.npos;) {
        const auto colour = std::ranges::find(colours, text.substr(at + opening.size(), end - at - opening.size()));
        const bool isShown = isTerminal && colour != std::end(colours);
        // The position in the table is the terminal's colour number: "red" is at 1 and becomes
        // "\033[31m". An unknown colour's mark is just removed.
        text.replace(at, end + 1 - at, isShown ? "\033[3" + std::to_string(colour - colours) + "m" : "");
    }
    for (size_t at; (at = text.find(closing)) != text.npos;) text.replace(at, closing.size(), isTerminal ? "\033[0m" : "");
    return text;
}

void Write(Level level, std::string_view text) {
    // Before the lock and the listeners, so that a line over the limit costs little and reaches
    // nobody.
    if (quota && !quota->Take()) return;
    std::lock_guard lock(mutex);
    // The place is added before the masking, so a secret in it is masked as well. Listeners get
    // this text with its colour marks; they are converted for the console alone.
    const Line line{level, WithoutSecrets(std::string(text) + (place.empty() ? "" : " (" + place + ")"))};

    static const char* const names[] = {"", "warning: ", "error: "};
    const std::chrono::duration<double> time = std::chrono::steady_clock::now() - start;
    std::fprintf(stderr, "%8.3f %s%s\n", time.count(), names[int(level)], ForConsole(line.text).c_str());

    for (auto next = listeners.begin(); next != listeners.end();) (next++)->second(line);  // the listener may remove itself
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
    // An empty secret would be found at every position, and WithoutSecrets would insert masks
    // without end. Settings may well pass one, for a key that they leave out.
    if (!secret.empty() && std::ranges::find(secrets, secret) == secrets.end()) secrets.push_back(std::move(secret));
}

void ForgetSecrets() {
    std::lock_guard lock(mutex);
    secrets.clear();
}

// Places nest: the inner one replaces the outer one until its destructor puts that back. They must
// therefore end in the reverse order of their creation, as local variables do.
Place::Place(std::string now) : outer(std::exchange(place, std::move(now))) {}
Place::~Place() {
    place = outer;
}

// ---- LogQuota.h: limits how much other players can make this program log

constexpr int linesAMinute = 100;

Quota::Hold::Hold(Quota& held, double now) : outer(std::exchange(quota, nullptr)) {  // so that the warning below isn't counted
    // std::abs, because the clock may have been set back.
    if (std::abs(now - held.minuteBegan) >= 60) {
        // No timer runs: the summary comes with the first Hold that is created a minute or more
        // after the last reset. After 130 lines, it says that 30 more were caused.
        if (held.lines > linesAMinute) Warning("and " + std::to_string(held.lines - linesAMinute) + " more lines that others have caused");
        held.minuteBegan = now;
        held.lines = 0;
    }
    quota = &held;
}
Quota::Hold::~Hold() {
    quota = outer;
}

bool Quota::Take() {
    // Counts on beyond the limit, because the summary needs the excess. The 100th line still
    // passes, the 101st doesn't.
    return ++lines <= linesAMinute;
}

// ---- Listeners

Listener::Listener(std::function<void(const Line&)> hear) {
    assert(hear);
    std::lock_guard lock(mutex);
    id = ++lastListener;
    listeners[id] = std::move(hear);
}

Listener::~Listener() {
    // Waits until a line that another thread is logging has been delivered, so the function isn't
    // called after this.
    std::lock_guard lock(mutex);
    listeners.erase(id);
}

// The function keeps this object's address. `lines` is declared before `listener`, so it exists
// before the first line is heard and is destroyed after the last.
Record::Record() : listener([this](const Line& line) { lines.push_back(line); }) {}

std::vector<Line> Record::Lines() const {
    // The listener appends under the same mutex. The caller gets a copy, as other threads may go
    // on logging.
    std::lock_guard lock(mutex);
    return lines;
}

static bool Contains(const Line& line, std::string_view part) {
    return line.text.find(part) != std::string::npos;
}

bool Record::Has(Level level, std::string_view part) const {
    std::lock_guard lock(mutex);
    const bool has = std::ranges::any_of(lines, [&](const Line& line) { return line.level == level && Contains(line, part); });
    // From now on, every error that contains this part counts as expected, in any Record, because
    // `expected` is never emptied.
    if (has && level == Level::Error) MayTell({part});  // a test that looks for an error expects it
    return has;
}

// ---- UnexpectedErrors.h: errors that a test caused without expecting them

void MayTell(std::initializer_list<std::string_view> errors) {
    std::lock_guard lock(mutex);
    expected.insert(expected.end(), errors.begin(), errors.end());
}

std::set<std::string> UnexpectedErrors(const Record& record) {
    std::lock_guard lock(mutex);
    // A set, so an error that was logged several times with the same text is reported once.
    std::set<std::string> errors;
    for (const Line& line : record.Lines())
        if (line.level == Level::Error && std::ranges::none_of(expected, [&](auto& part) { return Contains(line, part); }))
            errors.insert(line.text);
    return errors;
}
}
