#include "servers/gameserver/Presence.h"

#include <utility>

void Presence::Note(int player, double now) {
    constexpr double secondsOnline = 300;  // as the game counts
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
