#pragma once

#include "engine/objects/Component.h"
#include "engine/sound/AudioClip.h"

#include <vector>

// Plays one clip at a time, and one-shots on top of it, from where its object stands. Playback follows the clock, even if there is no
// device to hear it with. Nothing plays on a hidden object.
class AudioSource : public Component {
public:
    Shared<AudioClip> clip;
    float volume = 1;  // 0 to 1; anything above counts as 1
    float taper = 1;   // exponent for the volume; below 1, low volumes are louder: for music, which players turn far down
    float pitch = 1;   // also the speed
    bool loop = false;
    bool playWhenShown = true;
    float spatialBlend = 0;                    // 0: the same everywhere, 1: from the object's position
    float minDistance = 1, maxDistance = 500;  // full volume up to the first, silent from the second, linear in between
    float spread = 0;                          // angle around the listener that the sound fills, in degrees

    void Play();                                                       // from the start
    void PlayOneShot(Shared<AudioClip> once, float volumeOfThis = 1);  // on top of the main clip
    void Stop();                                                       // one-shots too
    bool IsPlaying() const;                                            // one-shots too
    float Time() const;                                                // seconds into the clip

    void WhenEnabled() override;
    void WhenDisabled() override;

    // A clip that is being played. Sound::Update() advances it.
    struct Playback {
        Shared<AudioClip> clip;
        float volume = 1;
        bool once = false;     // a one-shot
        double time = 0;       // seconds into the clip
        bool started = false;  // false until its first frame is over
        int voice = -1;        // on the device; -1 while it isn't heard
    };
    std::vector<Playback> playbacks;

private:
    void Begin(Playback playback);
    void End(bool (*which)(const Playback&));
};
