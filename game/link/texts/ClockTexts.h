#pragma once

#include <string>

// Durations as text for players.
namespace Clock {
// A duration in its two largest units: "1d 4h", "2d 0h". With the argument `WithoutZeros`, these are "1 d 4 h" and "2 d".
inline constexpr bool WithoutZeros = true;
std::string GetTimerString(long long seconds, bool trimmedResult = false);

// How long something is rented: "for 1 day". If it isn't whole days, it reads like a timer: "1 d 12 h".
std::string GetRentString(long long seconds);
}
