#pragma once
#include <chrono>

// Days begin at 0:00 UTC, weeks on Monday. Both are counted from the start of Unix time, which was a Thursday.

inline int DayOf(double time) {
    return int(time / 86400);
}

inline std::chrono::month_day DateOf(double time) {
    const std::chrono::year_month_day date{std::chrono::sys_days(std::chrono::days(DayOf(time)))};
    return date.month() / date.day();
}

inline int WeekOf(double time) {
    return (DayOf(time) + 3) / 7;
}

inline long long EndOfDay(double time) {
    return (DayOf(time) + 1) * 86400LL;
}

inline long long EndOfWeek(double time) {
    return ((WeekOf(time) + 1) * 7 - 3) * 86400LL;
}
