#pragma once

#include "engine/math/Vec.h"
#include "game/vehicles/effects/VehicleEffectsControllerYS.h"

// Nortage's vehicles also have lamps. Tail lamps brighten when the driver brakes or reverses. On dark maps, headlamps throw cones of light
// that end at whatever is in their way.
class VehicleEffectsControllerNG : public VehicleEffectsControllerYS {
public:
    static constexpr float MIN_TAIL_ALPHA_MILTIPLIER = 0.2f, MAX_TAIL_ALPHA_MILTIPLIER = 1;
    static constexpr float MIN_HEAD_ALPHA_MILTIPLIER = 1, MAX_HEAD_ALPHA_MILTIPLIER = 2.5f;
    static constexpr float TAIL_ALPHA_SMOOTHING = 2;  // a second
    static constexpr const char* COLOR_PROPERTY_KEY = "_TintColor";

    // Cones of light. Their particles fly 4.5 m and fade to 0 there. An obstacle moves that last key of `alphas` nearer.
    Ref<ParticleSystem> headlampVolumeLeft, headlampVolumeRight, headlampVolumeTurret;
    Ref<ParticleSystem> tailLampsLeft, tailLampsRight;

    void BeforeFirstFrame() override;
    void EachFrame() override;

private:
    void SetHeadLamp();
    void UpdateTailLamps();
    void UpdateHeadLamps();
    void UpdateHeadLamp(const Ref<ParticleSystem>& cone, float& lastAlphaKeyTime);

    bool headLampEnabled = false;
    float currentAlphaMultiplier = 0;  // of the tail lamps
    // Where each cone ends now, as a share of its whole length.
    float lastAlphaKeyTimeLeft = 0, lastAlphaKeyTimeRight = 0, lastAlphaKeyTimeTurret = 0;
    Colour tailLampSourceColor, headLampStartSourceColor;
};
