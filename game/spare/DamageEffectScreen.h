#pragma once

#include "game/hud/damage/DamageTint.h"

// Spare: the tint's strength depends on the damage, compared with the attacker's usual hit. It flares up, and fades more slowly the more
// hits there were recently.
class DamageEffectScreen : public DamageTint {
public:
    static constexpr float DISACTIVATION_TIME = 1.5f;  // seconds from the last fade until the picture is switched off

    Colour minEndColor, maxEndColor;  // for a light and for a heavy hit
    // Fractions of the whole, per second.
    float fadingInSpeedRatio = 40, minFadingOutSpeedRatio = 0.6f, maxFadingOutSpeedRatio = 10;
    float damageProgressDecreasingSpeed = 0.1f;

    void EachFrame() override;
    void WhenDisabled() override { isFading = false; }  // its routine has ended

protected:
    void OnVehicleTakesDamage(const AppliedDamage& hit) override;

private:
    Routine Fade();

    float damageProgress = 0;  // recent damage, in usual hits
    double lastFadingTime = 0;
};
