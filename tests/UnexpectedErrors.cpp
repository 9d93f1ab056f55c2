// In every test program whose code has a log: an error fails the test, unless it has asked for it.

#include "engine/device/UnexpectedErrors.h"

#include <gtest/gtest.h>

#include <optional>

namespace {
struct UnexpectedErrors : testing::EmptyTestEventListener {
    std::optional<Log::Record> log;

    void OnTestStart(const testing::TestInfo&) override { log.emplace(); }
    // The test's fixture has gone by now, so this includes the errors of its end.
    void OnTestEnd(const testing::TestInfo&) override {
        for (const std::string& error : Log::UnexpectedErrors(*log)) ADD_FAILURE() << "unexpected error: " << error;
        log.reset();  // the engine's log ends before the listeners do
    }
};
}

[[maybe_unused]] static const bool heard = (testing::UnitTest::GetInstance()->listeners().Append(new UnexpectedErrors), true);
