#pragma once

#include <memory>
#include <vector>

#include "engine/objects/Component.h"
#include "engine/objects/Shared.h"

class AudioClip;
class AudioSource;

// The base of components that play a vehicle's continuous sounds: engine, tracks, turret.
class SoundControllerBase : public Component {
public:
    static constexpr float DYNAMIC_ENGINE_PITCH_MIN = 1, DYNAMIC_ENGINE_PITCH_MAX = 1.15f;
    static constexpr float DYNAMIC_ENGINE_PITCH_MIN_YS = 1, DYNAMIC_ENGINE_PITCH_MAX_YS = 1.1f;

    // Relative to the player's setting. Turrets played by a SoundControllerTank use TURRET_VOLUME, others TURRET_ROTATION_VOLUME.
    static constexpr float DYNAMIC_ENGINE_VOLUME_MIN = 0.5f, DYNAMIC_ENGINE_VOLUME_MAX = 1, TURRET_ROTATION_VOLUME = 0.55f;
    static constexpr float SHOT_VOLUME = 1.1f, EXPLOSION_VOLUME = 1.2f, COLLISION_VOLUME = 1, TANK_HIT_VOLUME = 1.2f;
    static constexpr float TURRET_VOLUME = 1, ENGINE_VOLUME = 1, IDLE_VOLUME = 1.2f, ACCELERATION_VOLUME = 0.8f;
    static constexpr float CATERPILLAR_VOLUME = 1.2f, REVERSE_VOLUME = 1;
    static constexpr float RELOADING_VOLUME = 0.5f, RELOADING_SUPERWEAPON_VOLUME = 1.5f;
    static constexpr float ROTATION_VOLUME = 1, FADING_SPEED = 0.6f;  // spare

    // The load at which to play an engine in this frame: one step from the load of its present `pitch` towards the real `load`.
    static float EasedLoad(float load, float pitch, float idlePitch, float fullPitch);

    // One sound, whose volume is relative to the player's setting. Fading speeds are in volume a second.
    class AudioWrapper : public std::enable_shared_from_this<AudioWrapper> {
    public:
        AudioWrapper(Ref<AudioSource> source, float volume);

        float Volume() const { return selfVolume; }
        void Volume(float value);
        void UpdateVolume() { Volume(selfVolume); }  // when the setting has changed
        float Pitch() const;
        void Pitch(float value);

        bool IsPlaying() const;
        bool IsStarting() const { return isStarting; }
        bool IsStopping() const { return isStopping; }

        void Play();  // from its beginning
        void Stop();
        void Play(float fadingSpeed);    // a fade-out that is running wins
        void Stop(float fadingSpeed);    // a fade-in that is running wins
        void Resume(float fadingSpeed);  // fades in again, even during a fade-out

    private:
        Routine Starting(std::shared_ptr<AudioWrapper> kept, float fadingSpeed);
        Routine Stopping(std::shared_ptr<AudioWrapper> kept, float fadingSpeed);

        const float initialSelfVolume;
        const Ref<AudioSource> source;  // gone with the vehicle, even if a fade is still running
        float selfVolume = 0;
        bool isStarting = false, isStopping = false, isResuming = false;
    };

    void WhenWoken() override;

protected:
    Shared<AudioWrapper> SetAudioSource(const Shared<AudioClip>& clip, bool loop, float selfVolume);  // silent without a clip
    void StopAll();

    std::vector<Shared<AudioWrapper>> audioWrappers;  // all that it has made

private:
    void UpdateVolumes();
};
