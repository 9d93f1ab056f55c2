#pragma once

#include <vector>

#include "engine/objects/Component.h"

class AircraftController;
class ParticleSystem;
struct HealthChange;
struct Kill;

// Effects around a warplane that this device runs: trails, and for the player's own plane also speed streaks, the burst at the sound
// barrier, fire and smoke. Templates may lack any of them.
class VehicleEffectsControllerHVR : public Component {
public:
    static constexpr float SPEED_EFFECT_ALPHA = 27.f / 255;  // at full speed
    static constexpr float FIRE_START_HEALTH_RATIO_THRESHOLD = 0.5f, SMOKE_START_HEALTH_RATIO_THRESHOLD = 0.4f;
    static constexpr float SOUND_BARRIER_ACCELERATION_PROGRESS_THRESHOLD = 0.75f;
    static constexpr double SOUND_BARRIER_INTERVAL = 10;  // seconds

    Ref<SceneObject> speedEffect;
    std::vector<Ref<ParticleSystem>> trailEffects;
    Ref<SceneObject> fireEffect, smokeEffect;  // each with a particle system
    Ref<SceneObject> soundBarrierEffectTemplate, soundBarrierEffectPoint;

    void UpdateEffects(float accelerationDirection);  // each frame, for the player's own plane; 0 leaves the streaks as they are

    void WhenWoken() override;

private:
    void OnAircraftJoinedBattle(int playerId);
    void OnAircraftHealthChanged(const HealthChange& health);
    void OnAircraftKilled(const Kill& kill);
    void OnAircraftRespawned(int playerId);

    void CollectEffects();
    void SetDamageEffects();
    void SetDeathEffects();
    void UpdateSpeedEffect(float acceleration);
    void UpdateSoundBarrierEffect();
    static void SetEffectsAlpha(const std::vector<Ref<ParticleSystem>>& effects, float alpha);

    Ref<AircraftController> aircraftController;
    std::vector<Ref<ParticleSystem>> speedEffects;
    float previousAccelerationProgress = 0;
    double lastSoundBarrierTime = 0;  // in game time
};
