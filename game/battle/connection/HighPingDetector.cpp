#include "game/battle/connection/HighPingDetector.h"

#include "engine/data/SceneClass.h"
#include "game/battle/connection/BattleConnectManager.h"
#include "game/battle/course/GameDataBattle.h"
#include "game/foundation/events/Dispatcher.h"

SCENE_CLASS(HighPingDetector, Component)

// The player leaves when half of the samples are high, so one fewer is still allowed.
HighPingDetector::Window::Window(int count) : detectionCount(std::max(count, 1)), maxFailures(std::max(count / 2 - 1, 1)) {}

HighPingDetector::Window::Verdict HighPingDetector::Window::Take(bool isHigh) {
    if (taken == detectionCount) Restart();
    ++taken;
    if (isHigh && ++failures > maxFailures) return Verdict::Leave;

    // Half a window is needed to say that most samples are high.
    const bool mostAreHigh = failures > taken / 2;
    if (mostAreHigh == alarm || taken < detectionCount / 2) return Verdict::Nothing;
    alarm = mostAreHigh;
    return alarm ? Verdict::AlarmOn : Verdict::AlarmOff;
}

void HighPingDetector::WhenWoken() {
    Dispatcher::Subscribe(EventId::MainTankAppeared, this, &HighPingDetector::OnMainTankAppeared);
    Dispatcher::Subscribe(EventId::BeforeReconnecting, this, &HighPingDetector::OnBeforeReconnecting);
}

// With a timeout of 0.1 s or less, the connection ends as soon as the game is paused, and the sampling with it.
void HighPingDetector::WhenPaused(bool paused) {
    if (Realtime().backgroundTimeout > 0.1 && GameData::AllowBackgroundConnection) isEnabled = !paused;
}

void HighPingDetector::OnMainTankAppeared() {
    StopRoutines();
    if (!Realtime().OfflineMode()) Run(Sample());
}

// The next connection starts with a new window, which couldn't turn off an alarm that the old window has raised.
void HighPingDetector::OnBeforeReconnecting() {
    StopRoutines();
    Dispatcher::Send(EventId::HighPingAlarm, EventInfo_B(false));
}

Routine HighPingDetector::Sample() {
    using enum Window::Verdict;
    const float interval = std::max(GameData::pingDetectionInterval, 0.1f);
    Window window(int(std::nearbyint(GameData::pingDetectionPeriod / interval)));
    while (Realtime().IsConnected()) {
        if (!isEnabled) {
            window.Restart();
            co_await NextFrame;
            continue;
        }
        const Window::Verdict verdict = window.Take(Realtime().RoundTripTime() > GameData::MaxPing());
        if (verdict == Leave) {
            // A slow master slows everybody down, so a master only drops the connection: the player comes back, and somebody else is
            // master. Any other player leaves this battle for good.
            Realtime().IsMaster() ? Realtime().Disconnect() : Disconnect::BattleConnectManager::Instance->ForcedDisconnect();
            co_return;
        }
        if (verdict != Nothing) Dispatcher::Send(EventId::HighPingAlarm, EventInfo_B(verdict == AlarmOn));
        co_await Seconds(interval);
    }
}
