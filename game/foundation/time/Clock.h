#pragma once

#include <string>

#include "game/foundation/time/DateTime.h"

// Durations and times, in seconds and as text for players.
namespace Clock {
inline constexpr long long MINUTE_SECONDS = 60, HOUR_SECONDS = 3600, DAY_SECONDS = 86400, MONTH_SECONDS = 2592000, YEAR_SECONDS = 31536000;

DateTime UnixTimeStampToDateTime(double unixTimeStamp);
double DateTimeToUnixTimeStamp(DateTime dateTime);  // whole seconds, rounded down

// A duration in its two largest units: "1d 4h", "2d 0h". WithoutZeros these are "1 d 4 h" and "2 d".
inline constexpr bool WithoutZeros = true;
std::string GetTimerString(long long seconds, bool trimmedResult = false);

// How long something is rented: "for 1 day". If it isn't whole days, it reads like a timer: "1 d 12 h".
std::string GetRentString(long long seconds);
}
