#pragma once
#include <mutex>
#include <string_view>
#include <unordered_map>
#include <unordered_set>

// Who has been here in the last minutes. A request that changes nothing leaves no trace on the disk, yet its player is online.
class Presence {
public:
    void Note(int player, double now);
    double LastSeen(int player) const;  // 0 when that was more than some minutes ago
    int Count(double now) const;        // of those in the last five to ten minutes

    // On which day each run of the game last got an answer: the first answer of a day tells it what that day brings. A run is named by its
    // token, and a player may have several at a time.
    void NoteRun(std::string_view token, int day);
    int DayOfRun(std::string_view token) const;  // 0 when it is longer ago than the day before, or than the server's start

private:
    mutable std::mutex mutex;
    std::unordered_map<int, double> recent, earlier;
    double recentSince = 0;
    std::unordered_set<size_t> runsOfToday, runsOfDayBefore;  // by their tokens' hashes
    int today = 0, dayBefore = 0;
};
