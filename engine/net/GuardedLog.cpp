#include "engine/net/GuardedLog.h"

#include <cmath>

void GuardedLog::Tell(const std::string& who, std::string line, double now) {
    constexpr size_t linesAMinute = 100, longestLine = 300;
    SumUp(now);
    std::lock_guard lock(mutex);
    if (told.size() >= linesAMinute || !told.insert(who).second) {
        ++leftOut;
        return;
    }

    // Clients can't put line breaks or terminal codes into the log.
    if (line.size() > longestLine) line.resize(longestLine);
    for (char& c : line)
        if (static_cast<unsigned char>(c) < 32 || c == 127) c = ' ';
    write(line);
}

void GuardedLog::SumUp(double now) {
    std::lock_guard lock(mutex);
    if (std::abs(now - minuteBegan) < 60) return;  // std::abs, because a clock may have been set back
    if (leftOut) write("and " + std::to_string(leftOut) + " more " + kind);
    minuteBegan = now;
    leftOut = 0;
    told.clear();
}
