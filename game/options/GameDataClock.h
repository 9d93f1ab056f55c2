#pragma once

#include "game/foundation/time/DateTime.h"

// The clock that follows the game server's.
//
// Two time scales are in use and must not be mixed. A stamp counts seconds from 1971: the profile's timers, lifetimes and requests use it.
// Corrected time is true Unix time: alarms, the ends of sales and offers, and VIP status use it.
namespace GameData {
double CurrentTimeStamp();           // moves once a second; 0 until the server's time is known
double CorrectedCurrentTimeStamp();  // whole seconds

void SetServerTime(DateTime time, double receivedAt);  // `receivedAt`: in Now::realTime
bool InitTime();                                       // starts counting from the server's time; false if that time can't be right
void GameTimerTick();

inline constexpr double TIME_BUGFIX_1970_SECONDS = 31536000;  // a stamp and this make Unix time

// The server's time isn't known or can't be trusted, so code that depends on it waits.
inline bool timeGettingError = true;

// Added to Now::realTime while there is no GameData component.
inline double deltaToRealTimeSinceStartup = 0;

// Spare: nothing calls these.
DateTime CurrentDateTime();  // a year behind
DateTime CorrectedDateTime();
DateTime ServerTime();  // as received at the start
bool TimeLoaded();
}
