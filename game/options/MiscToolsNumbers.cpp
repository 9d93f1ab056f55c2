#include "game/options/MiscToolsNumbers.h"

#include "game/foundation/time/Clock.h"
#include "game/options/GameData.h"

std::string MiscTools::GetCultureSpecificFormatOfNumber(long long number) {
    return GameData::instance ? GameData::instance->cultureInfo.Number(static_cast<double>(number)) : std::to_string(number);
}

double MiscTools::ConvertToUnixTimestamp(DateTime date) {
    return Clock::DateTimeToUnixTimeStamp(date) - GameData::TIME_BUGFIX_1970_SECONDS;
}

DateTime MiscTools::ConvertFromUnixTimestamp(double timestamp) {
    return Clock::UnixTimeStampToDateTime(timestamp + GameData::TIME_BUGFIX_1970_SECONDS);
}

DateTime MiscTools::TimestampToDate(double timestamp, bool toUTC) {
    const DateTime universal = ConvertFromUnixTimestamp(timestamp);
    if (toUTC) return universal;
    const std::time_t moment = std::chrono::floor<std::chrono::seconds>(universal).time_since_epoch().count();
    std::tm local{};
    localtime_r(&moment, &local);
    return universal + std::chrono::seconds(local.tm_gmtoff);
}
