#pragma once

#include <string>

#include "game/link/analytics/GoogleAnalyticsWrapper.h"

// The analytics events of a battle. Their action names the map.
namespace BattleAnalytics {
void LogJoin(const std::string& mapName);
void Log(GAEvent::Category category, GAEvent::Subject label, const std::string& id);  // on the current map
}

namespace GAEvent::Converter {
Action ToLeavingAction(int endBattleCause);  // the number is a BattleController::EndBattleCause
}
