#pragma once

#include <string>

#include "game/link/analytics/CustomEventHitBuilder.h"

// Reports what players do, to GoogleAnalytics and to Tracker::Kind::Events, and never fails. Development builds and builds for the Xiaomi
// store report nothing.
namespace GoogleAnalyticsWrapper {
struct Item {  // bought for real money
    std::string transactionId, name, sku;
    double price = 0;
    std::string category;
    long long quantity = 0;
    std::string currencyCode;
};

void LogEvent(const CustomEventHitBuilder& builder);
void LogScreen(const std::string& title);
void LogScreen(GAScreens screen);
void LogItem(const Item& item);
void LogTiming(const std::string& category, long long milliseconds, const std::string& name = {}, const std::string& label = {});
}
