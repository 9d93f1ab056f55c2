#include "game/spare/AttackDirectionIndicator.h"

#include "engine/data/SceneClass.h"
#include "game/battle/course/BattleController.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/hud/cameras/BattleCamera.h"
#include "game/hud/damage/ShotDirection.h"
#include "game/vehicles/base/VehicleController.h"

SCENE_CLASS(AttackDirectionIndicator, Component, indicator, wrapper, fadeOutSpeed)

void AttackDirectionIndicator::WhenWoken() {
    indicator->colour.a = 0;
    Dispatcher::Subscribe(EventId::TankDamageApplied, this, &AttackDirectionIndicator::DetermineAtackDirectrion);
}

void AttackDirectionIndicator::DetermineAtackDirectrion(const AppliedDamage& hit) {
    const auto attacker = hit.IsToOwnVehicle() ? BattleController::Vehicle(hit.attackerId) : nullptr;
    if (!attacker || !BattleCamera::Instance) return;
    wrapper->Rotation(
        ShotDirection::PointingUpTo(ShotDirection::OnScreen(BattleCamera::Instance->object.World(), attacker->object.Position())));
    indicator->colour.a = 1;
}

// Each frame, however long it takes, the arrow loses the same fraction of its opacity until it is invisible.
void AttackDirectionIndicator::EachFrame() {
    constexpr float invisible = 1 / 255.f;
    float& alpha = indicator->colour.a;
    alpha = alpha < invisible ? 0 : Lerp(alpha, 0.f, fadeOutSpeed * Now::physicsStep);
}
