#pragma once

#include <string>

// Tells the makers what players do. Until there is a service to tell it, nothing leaves the device.
namespace GoogleAnalyticsWrapper {
inline void LogScreen(const std::string& title) {}
}
