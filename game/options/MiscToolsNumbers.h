#pragma once

#include <string>

#include "game/foundation/time/DateTime.h"

// Numbers and times as the player's country writes them.
namespace MiscTools {
std::string GetCultureSpecificFormatOfNumber(long long number);  // for the player: "1,234,567"

// Spare: nothing calls these.
// Stamps count seconds from 1971.
double ConvertToUnixTimestamp(DateTime date);  // whole seconds, rounded down
DateTime ConvertFromUnixTimestamp(double timestamp);
DateTime TimestampToDate(double timestamp, bool toUTC = false);  // otherwise in the device's time zone
}
