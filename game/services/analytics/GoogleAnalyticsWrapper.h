#pragma once

#include <string>

// Tells the makers what players do. It never fails: without a service there is only a line in the log.
namespace GoogleAnalyticsWrapper {
void LogScreen(const std::string& title);
void LogTiming(const std::string& category, long long milliseconds);
}
