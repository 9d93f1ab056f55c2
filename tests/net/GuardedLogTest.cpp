#include "engine/net/GuardedLog.h"

#include <gtest/gtest.h>

#include <vector>

TEST(GuardedLog, HasAHundredLinesAMinuteAndOneForTheRest) {
    std::vector<std::string> lines;
    GuardedLog log([&](const std::string& line) { lines.push_back(line); }, "refusals");
    for (int i = 0; i < 500; i++) log.Tell(std::to_string(i % 200), "line\n" + std::string(1000, 'x'), 1000 + i * 0.1);
    ASSERT_EQ(lines.size(), 100);
    EXPECT_EQ(lines[0].size(), 300);
    EXPECT_EQ(lines[0].find('\n'), std::string::npos);

    log.Look(1059);
    EXPECT_EQ(lines.size(), 100);
    log.Look(1060);
    ASSERT_EQ(lines.size(), 101);
    EXPECT_EQ(lines.back(), "and 400 more refusals");
    log.Tell("1", "again", 1061);
    log.Tell("1", "and again", 5);  // a clock that was set back
    EXPECT_EQ(lines.size(), 103);
}
