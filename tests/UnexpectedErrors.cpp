// Every test program whose code has a log has this. An error in the log fails the test, unless the test has looked for it.

#include "engine/device/UnexpectedErrors.h"

#include <gtest/gtest.h>

#include <optional>

namespace {
struct UnexpectedErrors : testing::EmptyTestEventListener {
    std::optional<Log::Record> log;

    void OnTestStart(const testing::TestInfo&) override { log.emplace(); }
    // The test's fixture is gone by now, so this includes errors from its destruction.
    void OnTestEnd(const testing::TestInfo&) override {
        for (const std::string& error : Log::UnexpectedErrors(*log)) ADD_FAILURE() << "unexpected error: " << error;
        log.reset();  // the engine's log ends before the listeners do
    }
};
}

[[maybe_unused]] static const bool heard = (testing::UnitTest::GetInstance()->listeners().Append(new UnexpectedErrors), true);
