#include "game/options/GameDataClock.h"

#include <cmath>

#include "engine/objects/Now.h"
#include "game/foundation/time/Clock.h"
#include "game/options/GameData.h"

namespace {
DateTime serverTime{};
double serverTimeReceiveSinceStart = 0;  // Now::realTime when `serverTime` came
bool timeLoaded = false;
double timeStamp = 0;  // at the moment of `serverTime`
}

// At the end of the program, when the component is gone, the clock goes on from where GameData::WhenDestroyed has left it.
double GameData::CurrentTimeStamp() {
    return instance ? instance->currentTimeStamp : deltaToRealTimeSinceStartup + Now::realTime;
}

double GameData::CorrectedCurrentTimeStamp() {
    return std::floor(CurrentTimeStamp() + TIME_BUGFIX_1970_SECONDS);
}

DateTime GameData::CurrentDateTime() {
    return Clock::UnixTimeStampToDateTime(CurrentTimeStamp());
}

DateTime GameData::CorrectedDateTime() {
    return Clock::UnixTimeStampToDateTime(CorrectedCurrentTimeStamp());
}

DateTime GameData::ServerTime() {
    return serverTime;
}

bool GameData::TimeLoaded() {
    return timeLoaded;
}

void GameData::SetServerTime(DateTime time, double receivedAt) {
    serverTime = time;
    serverTimeReceiveSinceStart = receivedAt;
    timeLoaded = true;
}

bool GameData::InitTime() {
    const auto yearOf = [](auto time) { return std::chrono::year_month_day(std::chrono::floor<std::chrono::days>(time)).year(); };
    // The server's year can't be before the device's. The added day is for a device that is hours ahead on New Year's Eve.
    timeGettingError = yearOf(serverTime + std::chrono::days(1)) < yearOf(std::chrono::system_clock::now());
    if (timeGettingError) return false;

    timeStamp = Clock::DateTimeToUnixTimeStamp(serverTime) - TIME_BUGFIX_1970_SECONDS;
    if (instance) instance->currentTimeStamp = timeStamp;
    return true;
}

void GameData::GameTimerTick() {
    if (instance) instance->currentTimeStamp = timeStamp + (Now::realTime - serverTimeReceiveSinceStart);
}
