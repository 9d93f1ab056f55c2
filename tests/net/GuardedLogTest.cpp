#include "engine/net/GuardedLog.h"

#include <gtest/gtest.h>

#include <vector>

TEST(GuardedLog, HasAHundredLinesAMinuteAndOneForTheRest) {
    std::vector<std::string> lines;
    GuardedLog log([&](const std::string& line) { lines.push_back(line); }, "refusals");
    constexpr int clients = 200;                 // each has one line a minute, so the limit needs more than a hundred
    constexpr double start = 1000, pause = 0.1;  // seconds
    for (int i = 0; i < 500; i++) log.Tell(std::to_string(i % clients), "line\n" + std::string(1000, 'x'), start + i * pause);
    ASSERT_EQ(lines.size(), 100);
    EXPECT_EQ(lines[0].size(), 300) << "a long one is cut off";
    EXPECT_EQ(lines[0].find('\n'), std::string::npos);

    log.SumUp(start + 59);
    EXPECT_EQ(lines.size(), 100);
    log.SumUp(start + 60);
    ASSERT_EQ(lines.size(), 101);
    EXPECT_EQ(lines.back(), "and 400 more refusals");
    log.Tell("1", "again", start + 61);
    log.Tell("1", "and again", 5);  // a clock that was set back
    EXPECT_EQ(lines.size(), 103);
}
