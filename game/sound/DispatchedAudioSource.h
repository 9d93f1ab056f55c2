#pragma once

#include "engine/sound/AudioSource.h"
#include "game/options/GraphicsLevel.h"

// Sits beside an audio source in a scene, and multiplies its volume by that of the settings. Removes its object on graphics
// levels below `minQualityLevel`.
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
