#pragma once

#include "engine/sound/AudioSource.h"

// Plays music, one piece after the other, through all scenes.
class MusicBox : public Component {
public:
    static constexpr float MUSIC_VOLUME_RATIO_MKN = 0.35f;

    static Ref<MusicBox> Instance() { return instance; }

    static float Volume();
    static void Volume(float value);  // 0 stops it

    static void Play();
    static void Stop();

    void WhenWoken() override;

private:
    static inline Ref<MusicBox> instance;
    Ref<AudioSource> audioSource;
};
