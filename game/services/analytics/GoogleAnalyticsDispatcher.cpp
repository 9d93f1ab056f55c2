#include "game/services/analytics/GoogleAnalyticsDispatcher.h"

#include "engine/data/SceneClass.h"
#include "game/battle/connection/GameManager.h"
#include "game/battle/course/BattleController.h"
#include "game/battle/course/BattleEvents.h"
#include "game/battle/report/BattleAnalytics.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/gui/pages/GUIPager.h"
#include "game/link/analytics/GoogleAnalyticsWrapper.h"
#include "game/link/catalogue/MapId.h"
#include "game/link/profile/GameDataModes.h"
#include "game/link/profile/HangarEvents.h"
#include "game/link/profile/ProfileOperations.h"
#include "game/link/requests/HttpManager.h"
#include "game/services/ads/RewardedVideoController.h"
#include "game/services/analytics/GPGSWrapper.h"
#include "game/training/BattleTutorial.h"
#include "rules/CatalogueTypes.h"

SCENE_CLASS(GoogleAnalyticsDispatcher, Component)

Event<const GoogleAnalyticsDispatcher::EventChain&> GoogleAnalyticsDispatcher::EventChainCompleted;
std::map<GAEvent::Category, GoogleAnalyticsDispatcher::EventChain> GoogleAnalyticsDispatcher::events;

namespace {
using EnumExtensions::ToFriendlyString;
using GAEvent::Action, GAEvent::Category, GAEvent::Label, GAEvent::Subject;
using GoogleAnalyticsWrapper::LogEvent;

constexpr Category vipChain = Category::VIPAccountBoughtAfterVIPConsumableClicked;

// The three forms of event. Each contains the player's level, as its label or as its value.
void LogAction(Category category, Action action) {
    LogEvent(CustomEventHitBuilder().SetParameter(category).SetParameter(action).SetPlayerLevelLabel());
}

template <class Id>
void LogSubject(Category category, Subject subject, const Id& id) {
    LogEvent(CustomEventHitBuilder().SetParameter(category).AddTo<Action>(subject, id).SetPlayerLevelLabel());
}

template <class Id>
void LogLabelled(CustomEventHitBuilder event, Subject subject, const Id& id) {
    LogEvent(event.AddTo<Label>(subject, id).SetValue(ProfileInfo::Level()));
}

template <class Id>
void LogLabelled(Category category, Action action, Subject subject, const Id& id) {
    LogLabelled(CustomEventHitBuilder().SetParameter(category).SetParameter(action), subject, id);
}

void LogLeaving(Action how) {
    LogAction(Category::LeaveBattle, how);
    if (BattleTutorial::Instance && !BattleTutorial::IsCompleted())
        LogLabelled(Category::BattleLessons, how, Subject::BattleLesson, ToFriendlyString(BattleTutorial::CurrentBattleLesson()));
}

void LogConsumableUsed(const PlayerAction& used) {
    if (used.playerId != BattleController::MyPlayerId()) return;
    const auto usage = CustomEventHitBuilder().SetParameter(Category::ConsumableUsage).AddTo<Action>(Subject::ConsumableID, used.id);
    LogLabelled(usage, Subject::GameMode, GameData::Mode());
    LogLabelled(usage, Subject::MapName, GameManager::CurrentMap());
}
}

void GoogleAnalyticsDispatcher::WhenWoken() {
    const auto on = [this]<class F>(EventFor<F> id, F log) { Dispatcher::Subscribe(id, this, log); };

    on(EventId::TutorialCompleted,
       [](Tutorials step) { LogLabelled(Category::Tutorials, Action::Completed, Subject::Tutorial, ToFriendlyString(step)); });
    on(EventId::BattleLessonAccomplished, [](BattleTutorial::BattleLessons lesson) {
        LogLabelled(Category::BattleLessons, Action::Completed, Subject::BattleLesson, ToFriendlyString(lesson));
    });
    on(EventId::PlayerFled, [] { LogLeaving(Action::LeftBattleManually); });
    on(EventId::BattleEnd, [](int cause) { LogLeaving(GAEvent::Converter::ToLeavingAction(cause)); });
    on(EventId::TroubleDisconnect, [] { LogAction(Category::LeaveBattle, Action::LeftBattleDisconnected); });
    on(EventId::NetDisconnectWithCause,
       [](const std::string& cause) { LogSubject(Category::NetDisconnect, Subject::NetDisconnectCause, cause); });
    on(EventId::ProfileServerChoosed, [] { LogSubject(Category::ChooseServer, Subject::Region, Http::Manager::Region()); });
    on(EventId::RewardedVideoClicked, [](RewardedVideoController::State state) {
        LogLabelled(Category::RewardedVideo, Action::Clicked, Subject::State, ToFriendlyString(state));
    });
    on(EventId::ConsumableUsed, LogConsumableUsed);
    on(EventId::ConsumableBought, [](int id) { LogSubject(Category::ConsumableBuying, Subject::ConsumableID, id); });
    on(EventId::VipConsumableClicked, [](int id) { LogSubject(Category::VIPConsumableClicked, Subject::ConsumableID, id); });
    on(EventId::VipAccountPurchased, [] {
        LogAction(Category::VIPAccountBuying, Action::Bought);
        TryFinalizeEventChain(vipChain);
    });
    on(EventId::DailyBonusTaken, [](int day) { LogLabelled(Category::DailyBonus, Action::Taken, Subject::Day, day); });
    on(EventId::FortuneWheelRolled,
       [](Bravik::EntityTypes kind) { LogLabelled(Category::FortuneWheel, Action::Rolled, Subject::Reward, kind); });
    on(EventId::ProfileMoneyChange, [](const Money& money) {
        if (GameManager::Instance) GPGSWrapper::LogBalanceChange(money.silver, money.gold);  // not while a scene loads
    });
    on(EventId::ConsumableKitBought, [](int id) { LogSubject(Category::ConsumableKitBuying, Subject::KitID, id); });

    EventChainCompleted += {this, &GoogleAnalyticsDispatcher::OnEventChainCompleted};
    GUIPager::OnPageChange += {this, &GoogleAnalyticsDispatcher::OnPageChange};
}

void GoogleAnalyticsDispatcher::StartEventChain(Category key, std::vector<std::string> args) {
    events.try_emplace(key, EventChain{key, std::move(args)});
}

void GoogleAnalyticsDispatcher::BreakEventChain(Category key) {
    events.erase(key);
}

void GoogleAnalyticsDispatcher::TryFinalizeEventChain(Category key) {
    const auto open = events.find(key);
    if (open == events.end()) return;
    EventChainCompleted(EventChain(open->second));  // a copy, because a handler may break the chain
    events.erase(key);
}

void GoogleAnalyticsDispatcher::OnEventChainCompleted(const EventChain& chain) {
    if (chain.key == vipChain) LogSubject(vipChain, Subject::ConsumableID, chain.args.at(0));
}

void GoogleAnalyticsDispatcher::OnPageChange(const std::string& previousPage, const std::string&) {
    if (previousPage == "Bank" && !ProfileInfo::IsPlayerVIP()) BreakEventChain(vipChain);  // the player has left without buying VIP
}
