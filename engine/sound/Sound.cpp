#include "engine/sound/Sound.h"

#include "engine/device/Log.h"
#include "engine/math/Maths.h"
#include "engine/objects/SceneObject.h"
#include "engine/sound/AudioDevice.h"
#include "engine/sound/AudioListener.h"
#include "engine/sound/AudioSource.h"
#include "engine/sound/LowPassFilter.h"

#include <algorithm>

namespace Sound {
namespace {
using Playback = AudioSource::Playback;

std::unique_ptr<AudioDevice> device;
std::vector<Ref<AudioSource>> playing;
bool isLost = false;  // the device is lost, and no other has been found yet
bool isPaused = false;
bool wasPaused = false;  // the next frame's time is the pause, during which the sounds stood still

struct Audible {
    Playback* playback;
    AudioDevice::Heard heard;
    float rank;
};

Shared<AudioClip> foreground;
float othersVolume = 1;

// Returns false once the clip has played to its end.
bool MoveOn(Playback& playback, const AudioSource& source, double seconds) {
    // A clip that isn't unpacked yet waits, so that nobody misses the crack of a shot or the first word of a call.
    if (device && !playback.clip->IsReady()) return true;
    if (std::exchange(playback.started, true)) playback.time += seconds * source.pitch;
    const double length = playback.clip->Length();
    if (playback.time < length) return true;
    if (source.loop && !playback.once && length > 0) {
        playback.time = std::fmod(playback.time, length);
        return true;
    }
    if (playback.voice >= 0) device->FinishAlone(playback.voice);  // the device may be a little behind the clock
    return false;
}

AudioDevice::Heard HeardFrom(const Pose& ears, const AudioSource& source, const Playback& playback) {
    const Vec3 way = ears.DirectionInside(source.object.Position() - ears.position);
    const float distance = way.Length(), blend = Clamp01(source.spatialBlend);
    const float nearness = 1 - InverseLerp(source.minDistance, source.maxDistance, distance);
    const Ref<LowPassFilter> filter = source.object.Get<LowPassFilter>();
    const float volume = std::pow(Clamp01(source.volume * playback.volume), source.taper);
    return {.gain = volume * Lerp(1.f, nearness, blend) * (playback.clip == foreground ? 1 : othersVolume),
            .pitch = source.pitch,
            .direction = blend > 0 ? way.Normalised() : Vec3{},
            .spread = Lerp(360.f, source.spread, blend),
            .cutoff = filter && filter->Enabled() ? filter->cutoffFrequency : LowPassFilter::open,
            .loop = source.loop && !playback.once};
}
}

void Open(bool audible) {
    if (!audible) return;
    device = AudioDevice::Open(devicesVoices);
    if (!device) Log::Info("There is no sound device: everything plays in silence");
}

void Open(std::unique_ptr<AudioDevice> opened) {
    device = std::move(opened);
}

void Close() {
    foreground = {};
    for (const Ref<AudioSource>& source : playing)
        if (source)
            for (Playback& playback : source->playbacks) playback.voice = -1;
    device.reset();
}

void Join(Ref<AudioSource> source) {
    if (std::ranges::find(playing, source) == playing.end()) playing.push_back(std::move(source));
}

void StopVoice(int voice) {
    if (device && voice >= 0) device->Stop(voice);
}

void Paused(bool paused) {
    isPaused = paused;
    wasPaused = true;
    if (device) device->Paused(paused);
    if (paused) return;
    // Other players went on fighting, and all the sounds that they caused during the pause would begin at once.
    for (const Ref<AudioSource>& source : playing)
        if (source)
            std::erase_if(source->playbacks,
                          [&](const Playback& one) { return !one.started && one.voice < 0 && (one.once || !source->loop); });
}

void BringForward(Shared<AudioClip> clip) {
    foreground = std::move(clip);
}

// Lowers all other sounds quickly while the foreground plays, and brings them back gently afterwards.
static void GiveWay(double seconds) {
    constexpr float lowered = 0.5f;             // share of their volume
    constexpr float fall = 0.08f, rise = 0.6f;  // seconds
    const auto plays = [](const Playback& playback) { return playback.clip == foreground; };
    const bool speaks = foreground && std::ranges::any_of(playing, [&](const Ref<AudioSource>& source) {
                            return source->volume > 0 && std::ranges::any_of(source->playbacks, plays);
                        });
    if (!speaks) foreground = {};
    const float step = float(seconds) * (1 - lowered);
    othersVolume = speaks ? std::max(lowered, othersVolume - step / fall) : std::min(1.f, othersVolume + step / rise);
}

// A device is lost when the headset is pulled out, or when the system's sound service restarts, which takes a moment.
static void ReplaceLostDevice(double seconds) {
    constexpr double pause = 5;  // seconds between attempts
    static double untilNextLook = 0;
    untilNextLook -= seconds;
    if (device && device->IsLost()) {
        Close();
        isLost = true;
    }
    if (!isLost || untilNextLook > 0) return;
    device = AudioDevice::Open(devicesVoices);
    isLost = !device;
    untilNextLook = pause;
}

void Update(double seconds) {
    if (isPaused) return;
    constexpr double longestFrame = 5;  // seconds; a longer frame means that the computer slept, which doesn't pause the game
    if (std::exchange(wasPaused, false) || seconds > longestFrame) seconds = 0;
    ReplaceLostDevice(seconds);

    // 1. Advance every sound, heard or not.
    std::erase_if(playing, [seconds](const Ref<AudioSource>& source) {
        if (!source) return true;
        std::erase_if(source->playbacks, [&](Playback& playback) { return !MoveOn(playback, *source, seconds); });
        return source->playbacks.empty();
    });
    if (!device) return;
    GiveWay(seconds);

    // 2. Find the loudest at the listener's ears. A sound that has a voice keeps it against one that is as loud.
    const Pose ears = AudioListener::current ? AudioListener::current->object.World() : Pose{};
    std::vector<Audible> audible;
    for (const Ref<AudioSource>& source : playing) {
        for (Playback& playback : source->playbacks) {
            const AudioDevice::Heard heard = HeardFrom(ears, *source, playback);
            audible.push_back({&playback, heard, heard.gain * (playback.voice >= 0 ? 1.1f : 1.f)});
        }
    }
    std::ranges::sort(audible, std::greater(), &Audible::rank);
    size_t heardCount = 0;
    while (heardCount < std::min<size_t>(audible.size(), heardAtOnce) && audible[heardCount].rank > 0.001f) ++heardCount;

    // 3. Take voices away before handing them out.
    for (size_t i = heardCount; i < audible.size(); ++i) StopVoice(std::exchange(audible[i].playback->voice, -1));
    for (size_t i = 0; i < heardCount; ++i) {
        auto& [playback, heard, rank] = audible[i];
        if (playback->voice >= 0)
            device->Change(playback->voice, heard);
        else if (playback->clip->IsReady())
            playback->voice = device->Start(playback->clip, playback->time, heard);
    }
    device->Update(seconds);
}
}
