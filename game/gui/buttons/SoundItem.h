#pragma once

#include "engine/objects/Shared.h"
#include "engine/sprites/ItemControl.h"

class AudioClip;

// Sounds when its item is clicked, before that hides it.
class SoundItem : public ItemControl {
public:
    Shared<AudioClip> clickButtonSound;
    bool playOncePerActivation = false;  // again only after it was hidden

    void PlayClickSound();

    void WhenEnabled() override;
    void WhenDisabled() override;

private:
    bool isPlayed = false;
};
