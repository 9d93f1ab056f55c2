#include "game/vehicles/shells/SACLOSMissile.h"

#include "engine/data/SceneClass.h"
#include "engine/physics/Physics.h"
#include "game/battle/course/BattleController.h"
#include "game/battle/course/BattleEvents.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/gui/tools/MiscToolsScene.h"
#include "game/vehicles/base/VehicleController.h"
#include "game/vehicles/shells/Hits.h"

SCENE_CLASS(SACLOSMissile, Shell, guidance)

void SACLOSMissile::WhenWoken() {
    Shell::WhenWoken();
    Dispatcher::Subscribe(EventId::TankDamageApplied, this, &SACLOSMissile::OnTankDamageApplied);
}

// What it may hit depends on its owner's masks, not on the mask that is passed.
void SACLOSMissile::Activate(const Ref<VehicleController>& owner, int damage, unsigned, int victimId, ShellType shellType) {
    Arm(owner, damage, MiscTools::ExcludeLayerFromMask(owner->HitMask(), owner->OwnLayer()), victimId, shellType);
    target = victimId == ownerId ? nullptr : BattleController::Vehicle(victimId);  // it can't hit its owner, and would circle for ever
    targetIsAvailable = true;
    if (!guidance.SetTargetPosition(object.Position(), target, aimPointLocalToTarget))  // there is no target
        return Explosion(object.Position(), /*hitsVehicle=*/false, {});
    Launch();
}

void SACLOSMissile::EachFrame() {
    if (isExploded) return;
    Move();
    bool isHitTarget = false;
    bool hit = CheckHitting(isHitTarget);
    if (isHitTarget) SendDamage();

    if (!IsLocal() && targetIsAvailable && guidance.HasReachedTarget(object.Position())) hit = isHitTarget = true;
    if (hit || CheckOutOfMap()) Explosion(object.Position(), isHitTarget, target);
}

void SACLOSMissile::Move() {
    targetIsAvailable = targetIsAvailable && guidance.TargetIsAvailable();
    guidance.Move(
        object,
        {.hitMask = hitMask, .reach = HITTING_DISTANCE, .addedSpeed = OwnerSpeed, .steers = targetIsAvailable, .guardsOvershoot = true});
}

bool SACLOSMissile::CheckHitting(bool& hitTarget) const {
    const auto touched = Physics::InSphere(object.Position(), HITTING_DISTANCE, hitMask);
    hitTarget = target && std::ranges::any_of(touched, [&](const auto& collider) { return target->object.Holds(collider->object); });
    return !touched.empty();
}

void SACLOSMissile::SendDamage() {
    if (IsLocal() && target) Hits::SendDamage(target, target->CalcDamage(Damage, /*critHit=*/false), ownerId, shellType);
}

bool SACLOSMissile::CheckOutOfMap() {
    return Distance(object.Position(), TargetPosition()) > maxDistance;
}

void SACLOSMissile::OnTankDamageApplied(const AppliedDamage& hit) {
    if (IsLocal() || !object.Active()) return;
    if (hit.victimId != victimId || hit.attackerId != ownerId || hit.shellType != shellType) return;
    guidance.HurryToTarget();
    targetIsAvailable = true;
    hitMask = 0;  // nothing stops it any more
}
