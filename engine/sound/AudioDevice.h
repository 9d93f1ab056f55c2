#pragma once

#include "engine/math/Vec.h"
#include "engine/sound/AudioClip.h"

#include <AL/alc.h>
#include <memory>
#include <vector>

class AudioStream;

// The sound output: a fixed number of voices, each of which plays one clip.
class AudioDevice {
public:
    // How a voice sounds to a listener at the origin who looks along z.
    struct Heard {
        float gain = 1, pitch = 1;
        Vec3 direction;    // unit vector; zero for a sound from all around
        float spread = 0;  // angle that the sound fills, in degrees
        float cutoff = 0;  // Hz; muffles what is higher
        bool loop = false;
    };

    static std::unique_ptr<AudioDevice> Open(int voices);  // none if there is no output device
    AudioDevice(ALCdevice* device, const int* attributes, int voices);
    virtual ~AudioDevice();

    // Plays the clip from `seconds` on. Returns the voice's number, or -1 if no voice is free or the clip is damaged.
    virtual int Start(const Shared<AudioClip>& clip, double seconds, const Heard& heard);
    virtual void Change(int voice, const Heard& heard);
    virtual void Stop(int voice);
    virtual void FinishAlone(int voice);  // lets the clip play to its end, which then frees the voice
    virtual void Paused(bool paused);
    virtual void Update(double seconds);  // once a frame, after the calls above; `seconds` is the frame's length

    bool IsLost() const;  // for example because the headset was pulled out; a lost device stays silent

    static bool IsOpen();
    static int Opened() { return opened; }  // how many so far, which identifies the current one: buffers belong to one device
    static void DeleteBuffer(unsigned buffer);

private:
    struct Voice {
        unsigned source = 0;
        Shared<AudioClip> clip;  // none if the voice is free
        std::unique_ptr<AudioStream> stream;
        bool loop = false;
        bool alone = false;  // becomes free when its clip has ended
        double fading = 0;   // seconds until a stopped voice is silent
    };

    static bool IsFree(const Voice& voice);
    static void Free(Voice& voice);

    static inline int opened = 0;
    ALCdevice* device;
    ALCcontext* context;
    unsigned filter = 0;
    std::vector<Voice> voices;
};
