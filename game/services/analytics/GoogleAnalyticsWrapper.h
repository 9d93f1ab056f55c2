#pragma once

#include <string>

#include "game/services/analytics/CustomEventHitBuilder.h"

// Tells the makers what players do, through both analytics services. It never fails. Nothing is told by
// development builds, nor by an edition that was built for the Xiaomi store.
namespace GoogleAnalyticsWrapper {
struct Item {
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
