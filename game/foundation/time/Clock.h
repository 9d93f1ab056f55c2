#pragma once

#include <string>

#include "game/foundation/time/DateTime.h"

// Durations and times. A month counts as 30 days. ClockTexts.h has them as text for players.
namespace Clock {
inline constexpr long long MINUTE_SECONDS = 60, HOUR_SECONDS = 3600, DAY_SECONDS = 86400, MONTH_SECONDS = 2592000, YEAR_SECONDS = 31536000;

DateTime UnixTimeStampToDateTime(double unixTimeStamp);
double DateTimeToUnixTimeStamp(DateTime dateTime);  // whole seconds, rounded down
}
