#include "game/services/analytics/AppsFlyerDispatcher.h"

#include "engine/data/SceneClass.h"
#include "game/battle/report/BattleAnalytics.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/foundation/tools/EnumExtensions.h"
#include "game/foundation/tools/Format.h"
#include "game/link/analytics/GAEvent.h"
#include "game/link/profile/ProfileOperations.h"
#include "game/services/analytics/AFInAppEvents.h"
#include "game/services/analytics/AppsFlyerImpl.h"
#include "game/training/BattleTutorial.h"
#include "rules/Tutorials.h"

SCENE_CLASS(AppsFlyerDispatcher, Component)

namespace {
using namespace AFInAppEventType;
using namespace AFInAppEventParameterName;
constexpr auto Track = &AppsFlyerImpl::TrackRichEvent;

template <NamedEnum Step>
void TrackCompletion(Step step) {
    Track("af_tutorial_completion", {{"af_content_id", EnumExtensions::ToFriendlyString(step)}});
}

void TrackBattleEnd(GAEvent::Action cause) {
    Track(BATTLE_END, {{CAUSE, ToString(cause)}});
    // Nothing sends TutorialCompleted for the battle tutorial.
    if (BattleTutorial::Instance && BattleTutorial::IsCompleted()) TrackCompletion(Tutorials::battleTutorial);
}
}

void AppsFlyerDispatcher::WhenWoken() {
    const auto on = [this]<class F>(EventFor<F> id, F track) { Dispatcher::Subscribe(id, this, track); };

    on(EventId::TutorialCompleted, TrackCompletion<Tutorials>);
    on(EventId::BattleLessonAccomplished, TrackCompletion<BattleTutorial::BattleLessons>);
    on(EventId::PlayerLevelChanged,
       [] { Track("af_level_achieved", {{"af_level", TextOf(ProfileInfo::Level())}, {"af_score", TextOf(ProfileInfo::Experience())}}); });
    on(EventId::VehicleBought, [](int id) { Track(VEHICLE_BOUGHT, {{VEHICLE_ID, TextOf(id)}}); });
    on(EventId::PlayerFled, [] { Track(LEFT_BATTLE_MANUALLY, {}); });
    on(EventId::BattleEnd, [](int cause) { TrackBattleEnd(GAEvent::Converter::ToLeavingAction(cause)); });
    // TroubleDisconnect says that a lost connection ended a battle, NetDisconnectWithCause why any connection ended. A battle lost this
    // way sends both.
    on(EventId::TroubleDisconnect, [] { TrackBattleEnd(GAEvent::Action::LeftBattleDisconnected); });
    on(EventId::NetDisconnectWithCause, [](const std::string& cause) { Track(NET_DISCONNECT, {{CAUSE, cause}}); });
}
