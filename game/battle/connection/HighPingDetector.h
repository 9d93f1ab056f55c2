#pragma once

#include "engine/objects/Component.h"

// Watches the round-trip time to the room server. It warns while most of the period's samples so far are too high. It disconnects the
// player as soon as the high ones make up half of a full period's samples.
class HighPingDetector : public Component {
public:
    // Judges the samples of one period.
    class Window {
    public:
        enum class Verdict { Nothing, AlarmOn, AlarmOff, Leave };

        explicit Window(int detectionCount);
        Verdict Take(bool isHigh);
        void Restart() { taken = failures = 0; }  // the alarm stays as it is

    private:
        int detectionCount, maxFailures;  // samples in a period, and how many of them may be high
        int taken = 0, failures = 0;
        bool alarm = false;
    };

    static inline bool isEnabled = true;  // false while the game is in the background

    void WhenWoken() override;
    void WhenPaused(bool paused) override;

private:
    void OnMainTankAppeared();
    void OnBeforeReconnecting();
    Routine Sample();
};
