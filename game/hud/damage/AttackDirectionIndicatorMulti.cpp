#include "game/hud/damage/AttackDirectionIndicatorMulti.h"

#include "engine/data/SceneClass.h"
#include "game/battle/course/BattleController.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/hud/damage/ShotDirection.h"
#include "game/vehicles/base/VehicleController.h"

SCENE_CLASS(AttackDirectionIndicatorMulti, Component, sprIndicator, lblDamage, wrapper, duration, fadeOutDuration)

void AttackDirectionIndicatorMulti::WhenWoken() {
    Free();
    Dispatcher::Subscribe(EventId::BeforeReconnecting, this, &AttackDirectionIndicatorMulti::BeforeReconnecting);
}

void AttackDirectionIndicatorMulti::Indicate(const Ref<VehicleController>& byAttacker, int hitDamage) {
    if (!object.Shown()) return;
    attacker = byAttacker;
    damage = hitDamage;
    remaining = duration + fadeOutDuration;
    sprIndicator->object.Active(true);
    lblDamage->object.Active(true);
    SetValues();
    SetAlpha(1);
}

void AttackDirectionIndicatorMulti::EachFrame() {
    if (remaining <= 0) return;
    remaining -= Now::frameTime;
    if (remaining <= 0) return Free();
    SetAlpha(Clamp01(remaining / fadeOutDuration));
    if (attacker && BattleController::MyVehicle()) SetValues();
}

void AttackDirectionIndicatorMulti::Free() {
    attacker = {};
    remaining = 0;
    sprIndicator->object.Active(false);
    lblDamage->object.Active(false);
}

void AttackDirectionIndicatorMulti::SetValues() {
    wrapper->Rotation(ShotDirection::PointingUpTo(CalcShotDirection(attacker)));
    lblDamage->text = std::to_string(damage);
    lblDamage->object.Rotation({});  // upright, although the wrapper above it is rotated
}

Vec3 AttackDirectionIndicatorMulti::CalcShotDirection(const Ref<VehicleController>& attacker) {
    const auto own = BattleController::MyVehicle();  // never null: it was just hit, or EachFrame has checked
    if (attacker == own) return Vec3::Up;            // the player hit their own vehicle
    return ShotDirection::OnScreen(own->Turret() ? own->Turret()->World() : own->object.World(), attacker->object.Position());
}

void AttackDirectionIndicatorMulti::SetAlpha(float alpha) {
    sprIndicator->colour.a = lblDamage->colour.a = alpha;
}
