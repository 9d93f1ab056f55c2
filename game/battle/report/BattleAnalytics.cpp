#include "game/battle/report/BattleAnalytics.h"

#include <cmath>

#include "engine/drawing/scene/QualityLevels.h"
#include "game/battle/connection/GameManager.h"
#include "game/battle/course/BattleController.h"
#include "game/link/catalogue/MapId.h"
#include "game/link/profile/GameDataModes.h"
#include "game/link/profile/ProfileOperations.h"

using GAEvent::Label, GAEvent::Subject;
using GoogleAnalyticsWrapper::LogEvent;

static CustomEventHitBuilder OnMap(GAEvent::Category category, const std::string& mapName) {
    return CustomEventHitBuilder().SetParameter(category).AddTo<GAEvent::Action>(Subject::MapName, mapName);
}

void BattleAnalytics::LogJoin(const std::string& mapName) {
    const auto join = [&] { return OnMap(GAEvent::Category::JoinBattle, mapName); };
    const int level = ProfileInfo::Level();
    LogEvent(join().AddTo<Label>(Subject::VehicleID, ProfileInfo::InstalledVehicle()).SetValue(level));
    LogEvent(join().AddTo<Label>(Subject::PlayerLevel, level).SetValue(std::llrint(ProfileInfo::Fuel())));  // the level is in the label
    LogEvent(join().AddTo<Label>(Subject::GameMode, GameData::Mode()).SetValue(level));
    LogEvent(join().AddTo<Label>(Subject::QualityLevel).SetValue(QualityLevels::Current()));
    GoogleAnalyticsWrapper::LogScreen(GAScreens::Battle);
}

void BattleAnalytics::Log(GAEvent::Category category, Subject label, const std::string& id) {
    LogEvent(OnMap(category, ToString(GameManager::CurrentMap())).AddTo<Label>(label, id).SetValue(ProfileInfo::Level()));
}

GAEvent::Action GAEvent::Converter::ToLeavingAction(int endBattleCause) {
    using enum BattleController::EndBattleCause;
    switch (static_cast<BattleController::EndBattleCause>(endBattleCause)) {
        case Timeouted:
            return Action::LeftBattleTimeouted;
        case Inactivity:
            return Action::LeftBattleInactive;
        case ApplicationPaused:
            return Action::LeftBattlePaused;
        case AlreadyInBattle:
            return Action::LeftBattleForSecondEnter;
        case FinishedTutorial:
            return Action::LeftBattleCompletedTutorial;
        default:
            return Action::LeftBattleUnknownCause;  // players who leave on purpose are counted at EventId::PlayerFled
    }
}
