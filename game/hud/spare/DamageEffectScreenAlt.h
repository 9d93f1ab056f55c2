#pragma once

#include "game/hud/damage/DamageTint.h"

// Spare: the tint is as strong as the damage that has added up, which drains steadily.
class DamageEffectScreenAlt : public DamageTint {
public:
    float maxDamageToArmorRatio = 0.3f;  // this share of the whole armour gives full strength
    float damageDecreasingSpeed = 100;   // a second

    void EachFrame() override;

protected:
    void OnVehicleTakesDamage(EventId id, EventInfo* info) override;

private:
    float maxAccumulatedDamage = 1, accumulatedDamage = 0;
};
