#pragma once

#include <map>
#include <vector>

#include "engine/objects/Component.h"

// Sends an event every second, and rings alarms that are set for a Unix time. An alarm that was missed during a pause rings
// with the next event.
class BravikTimer : public Component {
public:
    static inline Ref<BravikTimer> Instance;
    bool showLogs = false;
    static bool ShowLogs() { return Instance && Instance->showLogs; }

    // With `timeToRingIsServerBuggedTime` the time is a stamp that counts from 1971.
    static void Subscribe(long long timeToRing, const Handler<>& handler, bool timeToRingIsServerBuggedTime = false);
    static void Unsubscribe(const Handler<>& handler);  // from all its alarms

    void WhenWoken() override;

    // Spare: nothing calls these.
    static void Unsubscribe(long long timeToRing, const Handler<>& handler);

private:
    void Tick();
    static void Ring(long long time);

    static std::map<long long, std::vector<Handler<>>> handlersByTime;
    static inline long long lastTime = -1;  // Unix second of the last Tick; -1 before the first
};
