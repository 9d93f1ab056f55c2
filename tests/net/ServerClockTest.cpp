#include "engine/net/ServerClock.h"

#include <gtest/gtest.h>

#include <random>

TEST(ServerClock, LateAnswersDontMoveItAndASleepIsMadeUpForAtOnce) {
    ServerClock clock;
    std::minstd_rand random;
    // Seconds that a message takes.
    const auto way = [&] { return 0.02 + (random() % 20 == 0 ? 0.15 : random() % 100 / 20'000.0); };  // one in twenty comes late
    double slept = 0;
    for (double time = 0; time < 3600; time += 2) {  // the server's
        if (time == 1800) slept = 8;
        // The device's clock gains a second in three hours, and stands still while the device sleeps.
        const auto own = [slept](double at) { return at * 1.0001 - slept; };
        const double there = way(), back = way();
        clock.Hear(own(time), time + there, own(time + there + back));
        // The first answer after the sleep counts fully. If it came late, half of its delay is the error.
        EXPECT_NEAR(own(time) + clock.Offset(), time, time == 1800 ? 0.08 : 0.01) << time;
    }
}
