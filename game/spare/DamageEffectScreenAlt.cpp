#include "game/spare/DamageEffectScreenAlt.h"

#include "engine/data/SceneClass.h"
#include "game/battle/course/BattleController.h"
#include "game/battle/course/BattleEvents.h"
#include "game/vehicles/base/VehicleController.h"

SCENE_CLASS(DamageEffectScreenAlt, DamageTint, maxDamageToArmorRatio, damageDecreasingSpeed)

void DamageEffectScreenAlt::OnVehicleTakesDamage(const AppliedDamage& hit) {
    if (!hit.IsToOwnVehicle()) return;
    Fading(true);
    maxAccumulatedDamage = std::max(maxDamageToArmorRatio * float(BattleController::MyVehicle()->data->maxArmor), 1.f);
    accumulatedDamage += float(hit.damage);
}

void DamageEffectScreenAlt::EachFrame() {
    if (!isFading) return;
    if (accumulatedDamage <= 0) {
        accumulatedDamage = 0;
        return Fading(false);
    }
    accumulatedDamage -= damageDecreasingSpeed * Now::frameTime;
    ShowStrength(accumulatedDamage / maxAccumulatedDamage);
}
