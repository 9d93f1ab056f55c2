#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <vector>

// What the program tells its developers; from any thread. Colour marks in a text colour it on a terminal.
namespace Log {
enum class Level { Info, Warning, Error };
struct Line {
    Level level;
    std::string text;
};

void Info(std::string_view text);
void Warning(std::string_view text);
void Error(std::string_view text);

// A key or password that may turn up in a text: from now on it is logged as "***".
void KeepSecret(std::string secret);
void ForgetSecrets();  // for what brings thousands: each line is searched for all of them

// While it lives, what this thread logs ends with where the matter was written: "(menu.scene:12)".
class Place {
public:
    explicit Place(std::string place);
    ~Place();
    Place(const Place&) = delete;
    Place& operator=(const Place&) = delete;

private:
    std::string outer;
};

// Hears every line while it lives. Lines come one at a time, on the thread that logs them.
class Listener {
public:
    explicit Listener(std::function<void(const Line&)> hear);
    ~Listener();
    Listener(const Listener&) = delete;
    Listener& operator=(const Listener&) = delete;

private:
    int id;
};

// Collects what is logged while it lives, for tests and for the overlay on the screen.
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
