/*
 * Turns a rental of some hours into a fixed end stamp, which saving and reading keep, so a
 * reloaded rental goes on instead of starting again.
 */
#include "game/link/profile/PurchasedPattern.h"

#include <cmath>

#include "game/link/requests/JsonPrefs.h"
#include "game/options/GameDataClock.h"

PurchasedPattern::PurchasedPattern(int id, double lifetime)
    : id(id), lifetime(lifetime), deathTime(GameData::CurrentTimeStamp() + lifetime * 60 * 60) {}

// Goes below zero once the rental is over.
float PurchasedPattern::RemainingTimeInSecondsFloat() const {
    return float(deathTime - GameData::CurrentTimeStamp());
}

// Rounded up, so that the timer doesn't end before the rental does.
long long PurchasedPattern::CorrectedDeathTimeLong() const {
    return static_cast<long long>(std::ceil(deathTime + GameData::TIME_BUGFIX_1970_SECONDS));
}

Json PurchasedPattern::ToDictionary() const {
    return {{"id", id}, {"lifetime", lifetime}, {"deathTime", deathTime}};
}

void PurchasedPattern::Read(const Json& dict) {
    const JsonPrefs prefs(dict);
    prefs.Read("id", id);
    prefs.Read("lifetime", lifetime);
    prefs.Read("deathTime", deathTime);
}
