#pragma once

#include "game/hud/damage/DamageTint.h"

// Every hit on the player tints the whole screen at full strength. The tint fades in a fixed time.
class DamageEffectScreenAltFixed : public DamageTint {
public:
    float duration = 2;  // seconds

    void EachFrame() override;

protected:
    void OnVehicleTakesDamage(const AppliedDamage& hit) override;

private:
    float accumulatedDamageRatio = 0;  // the tint's strength: 1 after any hit, then down to 0
};
