#pragma once

#include "engine/objects/Component.h"
#include "engine/objects/Shared.h"

class AudioClip;

// Ticks in the last seconds of a battle.
class CountdownBeep : public Component {
public:
    Shared<AudioClip> timerTickSound;

    void PlayCountdownSound();
    void EachFrame() override;

    // Spare: nothing calls these.
    void StopCountdownSound() { beeping.Stop(); }

private:
    Routine Beep();
    Routine beeping;
};
