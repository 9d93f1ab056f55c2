#pragma once

#include "engine/sound/AudioSource.h"
#include "game/world/quality/GraphicsLevel.h"

// Beside an audio source that stands in a scene: its volume becomes a share of what the settings say. Removes its object where
// the graphics level is too low for it.
class DispatchedAudioSource : public Component {
public:
    GraphicsLevel minQualityLevel{};

    void WhenWoken() override;
    void BeforeFirstFrame() override;

private:
    void UpdateVolume();
    void CheckQuality();

    Ref<AudioSource> audioSource;
    float ownVolume = 1;
};
