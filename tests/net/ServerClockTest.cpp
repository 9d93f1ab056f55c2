#include "engine/net/ServerClock.h"

#include <gtest/gtest.h>

#include <random>

TEST(ServerClock, LateAnswersDontMoveItAndASleepIsMadeUpForAtOnce) {
    ServerClock clock;
    std::minstd_rand random;
    const auto way = [&] { return 0.02 + (random() % 20 == 0 ? 0.15 : random() % 100 / 20'000.0); };  // one in twenty comes late
    double slept = 0;
    for (double time = 0; time < 3600; time += 2) {  // the server's
        if (time == 1800) slept = 8;
        const auto own = [slept](double at) { return at * 1.0001 - slept; };
        const double there = way(), back = way();
        clock.Hear(own(time), time + there, own(time + there + back));
        EXPECT_NEAR(own(time) + clock.Offset(), time, time == 1800 ? 0.08 : 0.01) << time;
    }
}
