#pragma once

#include <utility>
#include <vector>

#include "engine/objects/Shared.h"
#include "engine/objects/Tracked.h"

class AudioClip;
class AudioSource;
class VehicleController;

// The sounds that a vehicle makes for as long as something lasts: its engine, and its turret while it turns. If its template
// has a SoundControllerBase, that plays them instead.
class VehicleSounds {
public:
    static constexpr float DEFAULT_SOUND_DISTANCE = 65;  // metres within which an engine can be heard

    explicit VehicleSounds(VehicleController& vehicle) : vehicle(vehicle) {}
    virtual ~VehicleSounds() = default;

    void Begin();                              // once its model is ready
    void ApplyAvailability(bool isAvailable);  // a wreck is silent
    virtual void SetEngineNoise(float load);   // 0 to 1

    // More loops, as loud as the player wants them. The first is only for the player's own vehicle, and returns null for the others.
    Ref<AudioSource> AddLoop(const Shared<AudioClip>& clip, float volume, float maxDistance);
    Ref<AudioSource> AddLoopForAll(const Shared<AudioClip>& clip, float maxDistance);

protected:
    // How the engine sounds at a certain load. The volume is relative to the player's setting.
    struct Voice {
        float pitch, volume;
    };

    virtual void SetEngineAudio();
    virtual void SetTurretAudio();
    void PlayEngine(float load, Voice idle, Voice full);
    void RevEngine(float load, Voice idle, Voice full);  // the same, but the engine needs a moment to get there

    VehicleController& vehicle;
    Ref<AudioSource> engineAudio, turretAudio;

private:
    Ref<AudioSource> Add(const Shared<AudioClip>& clip, float volume, float maxDistance);
    bool PlaysTurretSoundFor(int playerId) const;
    void OnStartTurretRotation(int playerId);
    void OnStopTurretRotation(int playerId);
    void UpdateVolumes();

    std::vector<std::pair<Ref<AudioSource>, float>> loops;  // each with its volume
};
