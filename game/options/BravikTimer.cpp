#include "game/options/BravikTimer.h"

#include "engine/data/SceneClass.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/foundation/tools/DT.h"
#include "game/options/GameDataClock.h"

SCENE_CLASS(BravikTimer, Component, showLogs)

std::map<long long, std::vector<Handler<>>> BravikTimer::handlersByTime;

void BravikTimer::WhenWoken() {
    Instance = this;
    CallEvery(1, &BravikTimer::Tick);
}

void BravikTimer::Subscribe(long long timeToRing, const Handler<>& handler, bool timeToRingIsServerBuggedTime) {
    if (timeToRingIsServerBuggedTime) timeToRing += static_cast<long long>(GameData::TIME_BUGFIX_1970_SECONDS);
    if (timeToRing <= lastTime) return DT::LogError("Can't Subscribe on passed time {0}!", timeToRing);

    auto& handlers = handlersByTime[timeToRing];
    std::erase_if(handlers, [](const Handler<>& one) { return !one; });  // one whose owner is gone may compare equal to the new one
    if (std::find(handlers.begin(), handlers.end(), handler) != handlers.end()) return DT::LogWarning("Ignore second subscribe to Timer!");
    if (ShowLogs()) DT::Log("Timer Subscribe on time {0}", timeToRing);
    handlers.push_back(handler);
}

void BravikTimer::Unsubscribe(long long timeToRing, const Handler<>& handler) {
    const auto found = handlersByTime.find(timeToRing);
    if (found == handlersByTime.end()) return;
    if (std::erase(found->second, handler) > 0 && ShowLogs()) DT::Log("Timer Unsubscribe on time {0}", timeToRing);
    if (found->second.empty()) handlersByTime.erase(found);
}

void BravikTimer::Unsubscribe(const Handler<>& handler) {
    for (auto alarm = handlersByTime.begin(); alarm != handlersByTime.end();) {
        std::erase(alarm->second, handler);
        alarm = alarm->second.empty() ? handlersByTime.erase(alarm) : std::next(alarm);
    }
}

void BravikTimer::Tick() {
    Dispatcher::Send(EventId::TimerTick, EventInfo_I());

    // The earliest first. A handler may remove other alarms and set new ones, which Subscribe only accepts for a time to come.
    lastTime = static_cast<long long>(GameData::CorrectedCurrentTimeStamp());
    while (!handlersByTime.empty() && handlersByTime.begin()->first <= lastTime) Ring(handlersByTime.begin()->first);
}

void BravikTimer::Ring(long long time) {
    if (ShowLogs()) DT::Log("Timer rings for {0}", time);
    const auto alarm = handlersByTime.extract(time);
    for (const Handler<>& handler : alarm.mapped()) {
        try {
            handler();
        } catch (const std::exception& error) {
            DT::LogError("An alarm for {0} failed: {1}", time, error.what());
        }
    }
}
