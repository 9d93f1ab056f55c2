#pragma once

#include "game/hud/damage/DamageTint.h"

// Spare: a tint of the whole picture, as strong as the accumulated damage, which drains steadily.
class DamageEffectScreenAlt : public DamageTint {
public:
    float maxDamageToArmorRatio = 0.3f;  // this fraction of the full armour gives full strength
    float damageDecreasingSpeed = 100;   // points of damage a second

    void EachFrame() override;

protected:
    void OnVehicleTakesDamage(const AppliedDamage& hit) override;

private:
    float maxAccumulatedDamage = 1, accumulatedDamage = 0;
};
