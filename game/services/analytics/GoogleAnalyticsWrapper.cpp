#include "game/services/analytics/GoogleAnalyticsWrapper.h"

#include "game/foundation/options/GameDataEditions.h"
#include "game/foundation/tools/DT.h"
#include "game/services/analytics/GoogleAnalytics.h"

static void Send(const std::string& hit) {
    if (GameDataEditions::IsGame(Game::XiaomiBuild)) return;  // players of that store aren't counted
    if (!GoogleAnalytics::Instance) return DT::LogError("There is no object for analytics, which miss \"{0}\"", hit);
    GoogleAnalytics::Instance->Send(hit);
}

void GoogleAnalyticsWrapper::LogScreen(const std::string& title) {
    Send("screen " + title);
}

void GoogleAnalyticsWrapper::LogTiming(const std::string& category, long long milliseconds) {
    Send(category + " took " + std::to_string(milliseconds) + " ms");
}
