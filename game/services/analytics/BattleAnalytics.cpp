#include "game/services/analytics/BattleAnalytics.h"

#include <cmath>

#include "engine/drawing/QualityLevels.h"
#include "game/battle/connection/GameManager.h"
#include "game/battle/connection/MapId.h"
#include "game/foundation/options/GameData.h"
#include "game/link/profile/ProfileOperations.h"

using GAEvent::Subject;
using GoogleAnalyticsWrapper::LogEvent;

// With its label selected.
static CustomEventHitBuilder OnMap(GAEvent::Category category, const std::string& mapName) {
    return CustomEventHitBuilder()
        .SetParameter(category)
        .SetParameter<GAEvent::Action>()
        .SetSubject(Subject::MapName, mapName)
        .SetParameter<GAEvent::Label>();
}

void BattleAnalytics::LogJoin(const std::string& mapName) {
    const auto join = [&] { return OnMap(GAEvent::Category::JoinBattle, mapName); };
    const int level = ProfileInfo::Level();
    LogEvent(join().SetSubject(Subject::VehicleID, ProfileInfo::InstalledVehicle()).SetValue(level));
    LogEvent(join().SetSubject(Subject::PlayerLevel, level).SetValue(std::llrint(ProfileInfo::Fuel())));
    LogEvent(join().SetSubject(Subject::GameMode, GameData::Mode()).SetValue(level));
    LogEvent(join().SetSubject(Subject::QualityLevel).SetValue(QualityLevels::Current()));
    GoogleAnalyticsWrapper::LogScreen(GAScreens::Battle);
}

void BattleAnalytics::Log(GAEvent::Category category, Subject label, const std::string& id) {
    LogEvent(OnMap(category, ToString(GameManager::CurrentMap())).SetSubject(label, id).SetValue(ProfileInfo::Level()));
}
