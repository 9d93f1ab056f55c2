#pragma once

// The Unix time at which the running week ends: Monday, 0:00 UTC.
inline long long EndOfWeek(double now) {
    constexpr long long week = 7 * 86400, firstMonday = 4 * 86400;  // Unix time began on a Thursday
    return ((long long)now - firstMonday) / week * week + week + firstMonday;
}
