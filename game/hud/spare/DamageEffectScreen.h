#pragma once

#include "game/hud/damage/DamageTint.h"

// Spare: the tint is as strong as the hit, measured by what that attacker usually does. It flares up, and fades the more slowly the more
// hits came of late.
class DamageEffectScreen : public DamageTint {
public:
    static constexpr float DISACTIVATION_TIME = 1.5f;  // seconds after the last fade

    Colour minEndColor, maxEndColor;  // of a light and of a heavy hit
    // Shares of the whole, a second.
    float fadingInSpeedRatio = 40, minFadingOutSpeedRatio = 0.6f, maxFadingOutSpeedRatio = 10;
    float damageProgressDecreasingSpeed = 0.1f;

    void EachFrame() override;
    void WhenDisabled() override { isFading = false; }  // its routine has ended

protected:
    void OnVehicleTakesDamage(const AppliedDamage& hit) override;

private:
    Routine Fade();

    float damageProgress = 0;  // recent damage, in whole hits
    double lastFadingTime = 0;
};
