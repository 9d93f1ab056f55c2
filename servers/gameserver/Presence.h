#pragma once
#include <mutex>
#include <unordered_map>

// Who has been here in the last minutes. A request that changes nothing leaves no trace on the disk, yet its player is online.
class Presence {
public:
    void Note(int player, double now);
    double LastSeen(int player) const;  // 0 when it is longer ago

private:
    mutable std::mutex mutex;
    std::unordered_map<int, double> recent, earlier;
    double recentSince = 0;
};
