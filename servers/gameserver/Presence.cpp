#include "servers/gameserver/Presence.h"

#include <algorithm>
#include <utility>

#include "rules/GameRules.h"

using GameRules::secondsOnline;

void Presence::Note(int player, double now) {
    std::lock_guard lock(mutex);
    if (now - recentSince > secondsOnline) {
        earlier = std::exchange(recent, {});
        recentSince = now;
    }
    recent[player] = now;
}

double Presence::LastSeen(int player) const {
    std::lock_guard lock(mutex);
    for (auto* seen : {&recent, &earlier})
        if (auto found = seen->find(player); found != seen->end()) return found->second;
    return 0;
}

int Presence::Count(double now) const {
    std::lock_guard lock(mutex);
    const auto isHere = [&](auto& seen) { return now - seen.second < 2 * secondsOnline; };  // old entries stay while nobody comes
    return int(std::ranges::count_if(recent, isHere) +
               std::ranges::count_if(earlier, [&](auto& seen) { return isHere(seen) && !recent.contains(seen.first); }));
}

void Presence::NoteRun(std::string_view token, int day) {
    std::unordered_set<size_t> forgotten;  // freed after the lock is released
    std::lock_guard lock(mutex);
    if (day > today) {
        forgotten = std::exchange(runsOfDayBefore, std::exchange(runsOfToday, {}));
        dayBefore = std::exchange(today, day);
    }
    // A request from just before midnight may be noted after one of the new day.
    (day == today ? runsOfToday : runsOfDayBefore).insert(std::hash<std::string_view>()(token));
}

int Presence::DayOfRun(std::string_view token) const {
    size_t run = std::hash<std::string_view>()(token);
    std::lock_guard lock(mutex);
    return runsOfToday.contains(run) ? today : runsOfDayBefore.contains(run) ? dayBefore : 0;
}
