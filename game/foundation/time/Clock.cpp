#include "game/foundation/time/Clock.h"

#include <cmath>

DateTime Clock::UnixTimeStampToDateTime(double unixTimeStamp) {
    return DateTime(std::chrono::milliseconds(std::llround(unixTimeStamp * 1000)));
}

double Clock::DateTimeToUnixTimeStamp(DateTime dateTime) {
    return double(std::chrono::floor<std::chrono::seconds>(dateTime).time_since_epoch().count());
}
