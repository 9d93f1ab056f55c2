#pragma once

#include "engine/objects/Component.h"
#include "engine/sound/AudioClip.h"

#include <vector>

// Plays one clip at a time, and short ones beside it, from where its object stands. It goes by the clock, whether or not
// there is anything to hear it with. Nothing plays on a hidden object.
class AudioSource : public Component {
public:
    Shared<AudioClip> clip;
    float volume = 1;  // 0 to 1; more counts as 1
    float taper = 1;   // below 1, half the volume is more than half as loud: for music, which players turn far down
    float pitch = 1;   // also the speed
    bool loop = false;
    bool playWhenShown = true;
    float spatialBlend = 0;                    // 0: the same everywhere, 1: from its place
    float minDistance = 1, maxDistance = 500;  // from full volume down to none, along a straight line
    float spread = 0;                          // degrees around the listener that the sound fills

    void Play();                                                       // from the start
    void PlayOneShot(Shared<AudioClip> once, float volumeOfThis = 1);  // beside the other
    void Stop();                                                       // one-shots too
    bool IsPlaying() const;                                            // one-shots too
    float Time() const;                                                // seconds into the clip

    void WhenEnabled() override;
    void WhenDisabled() override;

    // One clip on its way; the mixer moves it on.
    struct Playback {
        Shared<AudioClip> clip;
        float volume = 1;
        bool once = false;     // a one-shot
        double time = 0;       // seconds into the clip
        bool started = false;  // in an earlier frame
        int voice = -1;        // of the device; -1 while it isn't heard
    };
    std::vector<Playback> playbacks;

private:
    void Begin(Playback playback);
    void End(bool (*which)(const Playback&));
};
