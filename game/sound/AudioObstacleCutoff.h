#pragma once

#include "engine/sound/AudioSource.h"
#include "engine/sound/LowPassFilter.h"

// Muffles the sound of its object while ground or buildings are between it and the camera.
class AudioObstacleCutoff : public Component {
public:
    static constexpr float INITIAL_FREQUENCY = 21990;       // Hz, with nothing in between
    static constexpr float INSTANT_CUTOFF_CLIP_LENGTH = 4;  // seconds; the frequency of shorter sounds changes at once

    float speed = 1.5f;         // how fast the frequency changes, in INITIAL_FREQUENCY a second
    float minFrequency = 4186;  // Hz, with something in between

    void WhenWoken() override;
    void EachFrame() override;

private:
    Ref<AudioSource> source;
    Ref<LowPassFilter> filter;
};
