#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <vector>

// The program's log, for its developers. Any thread may write to it. Colour marks such as <color=red> are shown as colours on a terminal.
namespace Log {
enum class Level { Info, Warning, Error };
struct Line {
    Level level;
    std::string text;
};

void Info(std::string_view text);
void Warning(std::string_view text);
void Error(std::string_view text);

// From now on, this key or password is logged as "***" wherever it appears.
void KeepSecret(std::string secret);
void ForgetSecrets();  // for fuzzers, which add thousands: every line is searched for each secret

// While it exists, each line that this thread logs ends with this place in the content, such as "(menu.scene:12)".
class Place {
public:
    explicit Place(std::string place);
    ~Place();
    Place(const Place&) = delete;
    Place& operator=(const Place&) = delete;

private:
    std::string outer;
};

// Hears every line while it exists, one at a time, on the thread that logs it.
class Listener {
public:
    explicit Listener(std::function<void(const Line&)> hear);
    ~Listener();
    Listener(const Listener&) = delete;
    Listener& operator=(const Listener&) = delete;

private:
    int id;
};

// Collects what is logged while it exists, for tests and for the overlay on the screen.
class Record {
public:
    Record();
    std::vector<Line> Lines() const;
    bool Has(Level level, std::string_view part) const;

private:
    std::vector<Line> lines;
    Listener listener;
};
}
