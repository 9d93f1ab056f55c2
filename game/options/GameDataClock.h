#pragma once

#include "game/foundation/time/DateTime.h"

// The clock that follows the game server's. Part of GameData.
//
// Two time scales are in use and must not be mixed. A stamp counts seconds from 1971: the profile's timers, lifetimes and requests use it.
// Corrected time is true Unix time: alarms, the ends of sales and offers, and VIP status use it.
struct GameDataClock {
    static double CurrentTimeStamp();           // moves once a second; 0 until the server's time is known
    static double CorrectedCurrentTimeStamp();  // whole seconds

    static bool InitTime();  // starts counting from the server's time; false if that time can't be right
    static void GameTimerTick();

    static constexpr double TIME_BUGFIX_1970_SECONDS = 31536000;  // from one scale to the other

    // The server's time isn't known or can't be trusted, so code that depends on it waits.
    static inline bool timeGettingError = true;

    // Spare: nothing calls these.
    static DateTime CurrentDateTime();  // a year behind
    static DateTime CorrectedDateTime();
    static DateTime ServerTime() { return serverTime; }  // as received at the start
    static bool TimeLoaded() { return timeLoaded; }

protected:
    static inline DateTime serverTime{};
    static inline double serverTimeReceiveSinceStart = 0;  // Now::realTime when `serverTime` came
    static inline bool timeLoaded = false;
    static inline double timeStamp = 0;                    // at the moment of `serverTime`
    static inline double deltaToRealTimeSinceStartup = 0;  // added to Now::realTime while there is no GameData component
};
