#pragma once

#include <gtest/gtest.h>

#include "engine/device/UnexpectedErrors.h"

// The log of a fixture. An error fails the test, unless it has asked for it: log.Has(Log::Level::Error, "no such page").
struct WatchedLog : Log::Record {
    ~WatchedLog() {
        for (const std::string& error : Log::UnexpectedErrors(*this)) ADD_FAILURE() << "unexpected error: " << error;
    }
};

// A fixture's first base, so that the log hears all others begin and end.
struct Watched {
    WatchedLog log;
};
