#pragma once

#include "engine/math/Vec.h"
#include "engine/sound/AudioClip.h"

#include <AL/alc.h>
#include <memory>
#include <vector>

class AudioStream;

// What makes the sounds: a fixed number of voices, each of which plays one clip.
class AudioDevice {
public:
    // How a voice is heard by somebody at the origin who looks along z.
    struct Heard {
        float gain = 1, pitch = 1;
        Vec3 direction;    // 1 long; zero is all around
        float spread = 0;  // degrees that the sound fills
        float cutoff = 0;  // Hz: what is higher is muffled
        bool loop = false;
    };

    static std::unique_ptr<AudioDevice> Open(int voices);  // none when there is nothing to hear with
    AudioDevice(ALCdevice* device, const int* attributes, int voices);
    virtual ~AudioDevice();

    // Plays the clip, beginning so many seconds after its start. Gives the voice's number; -1 when none is free or the clip is damaged.
    virtual int Start(const Shared<AudioClip>& clip, double seconds, const Heard& heard);
    virtual void Change(int voice, const Heard& heard);
    virtual void Stop(int voice);
    virtual void FinishAlone(int voice);  // plays its clip to the end without further care
    virtual void Paused(bool paused);
    virtual void Update(double seconds);  // once a frame, after all that: how long the frame was

    bool IsLost() const;  // with the headset that was pulled out, say: it stays silent

    static bool IsOpen();
    static int Opened() { return opened; }  // how many so far: the number of the current one, which alone knows its buffers
    static void DeleteBuffer(unsigned buffer);

private:
    struct Voice {
        unsigned source = 0;
        Shared<AudioClip> clip;  // none: free
        std::unique_ptr<AudioStream> stream;
        bool loop = false;
        bool alone = false;  // free when its clip has ended
        double fading = 0;   // seconds until what was stopped is silent
    };

    static bool IsFree(const Voice& voice);
    static void Free(Voice& voice);

    static inline int opened = 0;
    ALCdevice* device;
    ALCcontext* context;
    unsigned filter = 0;
    std::vector<Voice> voices;
};
