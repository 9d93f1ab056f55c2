#pragma once

#include "engine/objects/Shared.h"
#include "engine/widgets/ItemControl.h"

class AudioClip;

// Plays a sound when its item is clicked, before a click handler can hide the item.
class SoundItem : public ItemControl {
public:
    Shared<AudioClip> clickButtonSound;
    bool playOncePerActivation = false;  // silent after the first click until the item has been hidden

    void PlayClickSound();

    void WhenEnabled() override;
    void WhenDisabled() override;

private:
    bool isPlayed = false;
};
