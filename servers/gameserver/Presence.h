#pragma once
#include <mutex>
#include <string_view>
#include <unordered_map>
#include <unordered_set>

// Who was online in the last minutes. The database doesn't tell, because a request that changes nothing isn't written to disk.
class Presence {
public:
    void Note(int player, double now);
    double LastSeen(int player) const;  // 0 if that was more than some minutes ago
    int Count(double now) const;        // of players seen in the last five to ten minutes

    // The day on which each run of the game last got an answer: the first answer of a day tells the game what that day brings. A run is
    // identified by its token, and a player may have several at a time.
    void NoteRun(std::string_view token, int day);
    int DayOfRun(std::string_view token) const;  // 0 if that was before yesterday, or before the server's start

private:
    mutable std::mutex mutex;
    std::unordered_map<int, double> recent, earlier;
    double recentSince = 0;
    std::unordered_set<size_t> runsOfToday, runsOfDayBefore;  // hashes of their tokens
    int today = 0, dayBefore = 0;
};
