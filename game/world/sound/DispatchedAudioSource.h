#pragma once

#include "engine/sound/AudioSource.h"
#include "game/world/quality/GraphicsLevel.h"

// Beside an audio source that stands in a scene: keeps it as loud as the settings say, and removes its object where the
// graphics level is too low for it.
class DispatchedAudioSource : public Component {
public:
    GraphicsLevel minQualityLevel{};

    void WhenWoken() override;
    void BeforeFirstFrame() override;

private:
    void UpdateVolume();
    void CheckQuality();

    Ref<AudioSource> audioSource;
};
