#include "game/spare/DamageEffectScreen.h"

#include "engine/data/SceneClass.h"
#include "engine/math/Maths.h"
#include "game/battle/connection/GameManagerConstants.h"
#include "game/battle/course/BattleController.h"
#include "game/battle/course/BattleEvents.h"
#include "game/foundation/tools/HelpTools.h"
#include "game/options/Game.h"
#include "game/options/GameDataEditions.h"
#include "game/vehicles/base/VehicleController.h"

SCENE_CLASS(DamageEffectScreen, DamageTint, minEndColor, maxEndColor, fadingInSpeedRatio, minFadingOutSpeedRatio, maxFadingOutSpeedRatio,
            damageProgressDecreasingSpeed)

// The damage of the attacker's usual hit. It is doubled if the player is a newcomer, who therefore sees a fainter tint.
static float WholeHit(const TankData& attacker) {
    const bool hasGun = GameData::IsGame(Game::Tanks | Game::Nortage);
    const float attack = float(std::max(hasGun ? attacker.attack : attacker.rocketAttack, 1));
    return BattleController::MyVehicle()->data->newbie ? attack * GameManagerConstants::NEWBIE_DAMAGE_RATIO : attack;
}

void DamageEffectScreen::OnVehicleTakesDamage(const AppliedDamage& hit) {
    sprDamageEffectScreen->object.Active(true);
    if (!isFading) ShowStrength(0);
    const auto attacker = hit.IsToOwnVehicle() ? BattleController::Vehicle(hit.attackerId) : nullptr;
    if (!attacker) return;

    const float share = float(hit.damage) / WholeHit(*attacker->data);
    damageProgress += share;
    endColor = Lerp(minEndColor, maxEndColor, share);
    if (!isFading && object.Shown()) Run(Fade());
}

Routine DamageEffectScreen::Fade() {
    isFading = true;
    float strength = 0;
    while (strength < 1) {
        strength += fadingInSpeedRatio * Now::frameTime;
        ShowStrength(strength);
        co_await NextFrame;
    }
    while (strength > 0) {
        const float rate = Lerp(maxFadingOutSpeedRatio, minFadingOutSpeedRatio, damageProgress);
        if (HelpTools::Approximately(rate, minFadingOutSpeedRatio)) damageProgress = 0;  // so the rest fades fast
        strength -= rate * Now::frameTime;
        ShowStrength(strength);
        co_await NextFrame;
    }
    isFading = false;
    lastFadingTime = Now::time;
}

void DamageEffectScreen::EachFrame() {
    if (damageProgress > 0) damageProgress -= damageProgressDecreasingSpeed * Now::frameTime;
    if (!isFading && Now::time > lastFadingTime + DISACTIVATION_TIME) sprDamageEffectScreen->object.Active(false);
}
