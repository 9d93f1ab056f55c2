#pragma once

#include "engine/objects/Shared.h"
#include "engine/widgets/ItemControl.h"

class AudioClip;

// Plays a sound when its item is clicked, before the click may hide it.
class SoundItem : public ItemControl {
public:
    Shared<AudioClip> clickButtonSound;
    bool playOncePerActivation = false;  // then not again until it was hidden

    void PlayClickSound();

    void WhenEnabled() override;
    void WhenDisabled() override;

private:
    bool isPlayed = false;
};
