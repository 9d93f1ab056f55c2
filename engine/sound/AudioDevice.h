#pragma once

#include "engine/math/Vec.h"
#include "engine/sound/AudioClip.h"

#include <memory>
#include <vector>

struct ALCdevice_struct;
struct ALCcontext_struct;

// What makes the sounds: a fixed number of voices, each of which plays one clip.
class AudioDevice {
public:
    // How a voice is heard by somebody at the origin who looks along z.
    struct Heard {
        float gain = 1, pitch = 1;
        Vec3 direction;    // 1 long; zero is all around
        float spread = 0;  // degrees that the sound fills
        float cutoff = 0;  // Hz
        bool loop = false;
    };

    static std::unique_ptr<AudioDevice> Open(int voices);  // none when there is nothing to hear with
    AudioDevice(ALCdevice_struct* device, const int* attributes, int voices);
    ~AudioDevice();

    int Start(const Shared<AudioClip>& clip, double seconds, const Heard& heard);  // a voice; -1 when none is free or the clip isn't ready
    void Change(int voice, const Heard& heard);
    void Stop(int voice);
    void FinishAlone(int voice);  // plays its clip to the end without further care
    void Paused(bool paused);

    static void DeleteBuffer(unsigned buffer);

private:
    struct Voice {
        unsigned source = 0;
        Shared<AudioClip> clip;  // none: free
        bool alone = false;
    };

    ALCdevice_struct* device;
    ALCcontext_struct* context;
    unsigned filter = 0;
    std::vector<Voice> voices;
};
