#pragma once

#include <vector>

#include "engine/drawing/scene/ParticleSystem.h"
#include "game/battle/course/BattleEvents.h"

// Shows cracks in the glass in front of the camera while the player's vehicle is badly damaged. Sits beside their particle system.
class CameraCrack : public Component {
public:
    static constexpr float HEALTH_RATIO_THRESHOLD = 0.4f;
    static constexpr float DISAPPEAING_SPEED = 1;  // fraction of full opacity a second

    void Play();
    void Disappear();
    void DisappearSmoothly();

    void WhenWoken() override;

private:
    void OnTankDamageApplied(const AppliedDamage& hit);
    void OnTankHealthChanged(const HealthChange& change);
    void OnTankRespawned(int playerId);
    Routine Disappearing();
    void StopSmoothDisappearing();
    void ClearParticles();
    void SetOpacity(float opacity);

    Ref<ParticleSystem> particleSystem;
    std::vector<Ref<SceneRenderer>> particleRenderers;  // those that use the glass shader
    bool isPlaying = false, isDisappearingSmoothly = false;
    float initialDistortion = 0;
    Colour initialColor{0, 0, 0, 0};
    Routine disappearingRoutine;
};
