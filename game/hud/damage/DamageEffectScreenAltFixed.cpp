#include "game/hud/damage/DamageEffectScreenAltFixed.h"

#include "engine/data/SceneClass.h"
#include "game/battle/course/BattleEvents.h"

SCENE_CLASS(DamageEffectScreenAltFixed, DamageTint, duration)

void DamageEffectScreenAltFixed::OnVehicleTakesDamage(const AppliedDamage& hit) {
    if (!hit.IsToOwnVehicle()) return;
    Fading(true);
    accumulatedDamageRatio = 1;
}

void DamageEffectScreenAltFixed::EachFrame() {
    if (!isFading) return;
    if (accumulatedDamageRatio <= 0) return Fading(false);
    accumulatedDamageRatio -= Now::frameTime / duration;
    ShowStrength(accumulatedDamageRatio);
}
