#include "game/options/GameDataClock.h"

#include <cmath>

#include "engine/objects/Now.h"
#include "game/foundation/time/Clock.h"
#include "game/link/profile/ProfileInfo.h"
#include "game/options/GameData.h"

// At the end of the program it goes on from where GameData::WhenDestroyed has left it.
double GameDataClock::CurrentTimeStamp() {
    return GameData::instance ? GameData::instance->currentTimeStamp : deltaToRealTimeSinceStartup + Now::realTime;
}

double GameDataClock::CorrectedCurrentTimeStamp() {
    return std::floor(CurrentTimeStamp() + TIME_BUGFIX_1970_SECONDS);
}

DateTime GameDataClock::CurrentDateTime() {
    return Clock::UnixTimeStampToDateTime(CurrentTimeStamp());
}

DateTime GameDataClock::CorrectedDateTime() {
    return Clock::UnixTimeStampToDateTime(CorrectedCurrentTimeStamp());
}

bool GameDataClock::InitTime() {
    const auto yearOf = [](auto time) { return std::chrono::year_month_day(std::chrono::floor<std::chrono::days>(time)).year(); };
    // The server's year can't be before the device's. The added day is for a device that is hours ahead on New Year's Eve.
    timeGettingError = yearOf(serverTime + std::chrono::days(1)) < yearOf(std::chrono::system_clock::now());
    if (timeGettingError) return false;

    timeStamp = Clock::DateTimeToUnixTimeStamp(serverTime) - TIME_BUGFIX_1970_SECONDS;
    if (GameData::instance) GameData::instance->currentTimeStamp = timeStamp;

    // The first save after this lets the game server decide whose profile is the newer one.
    ProfileInfo::lastVisit = 0;
    ProfileInfo::lastProfileSaveTimestamp = 0;
    return true;
}

void GameDataClock::GameTimerTick() {
    if (GameData::instance) GameData::instance->currentTimeStamp = timeStamp + (Now::realTime - serverTimeReceiveSinceStart);
}
