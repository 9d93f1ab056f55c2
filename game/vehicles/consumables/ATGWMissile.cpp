#include "game/vehicles/consumables/ATGWMissile.h"

#include "engine/data/SceneClass.h"
#include "game/battle/course/BattleEvents.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/foundation/tools/CollectionExtensions.h"
#include "game/foundation/tools/DT.h"
#include "game/sound/AudioDispatcher.h"
#include "game/vehicles/base/VehicleController.h"
#include "game/vehicles/shells/Hits.h"
#include "game/world/effects/EffectPoolDispatcher.h"

SCENE_CLASS(ATGWMissile, Component, defaultExplosionEffect, targetExplosionEffect, shotEffect, shotSounds, explosionSounds, guidance)

void ATGWMissile::SetUp() {
    SuperWeapon::SetUp();
    object.Parent({}, /*keepWorldPose=*/true);
    Dispatcher::Subscribe(EventId::TankDamageApplied, this, &ATGWMissile::OnTankDamageApplied);
    if (!guidance.SetTargetPosition(object.Position(), target, aimPointLocalToTarget)) Explode();  // the target has left
    PlayShot(shotSounds);
    CountShot(SHELL_TYPE);
}

void ATGWMissile::EachFrame() {
    if (!IsSetUp() || isExploded) return;
    guidance.Move(object, {.hitMask = hitMask, .reach = HITTING_DISTANCE, .steers = guidance.TargetIsAvailable()});
    if (!CheckHitting() && !CheckOutOfMap() && (IsMine() || !guidance.HasReachedTarget(object.Position()))) return;
    Explode();
    if (victim) SendDamage(victim, SHELL_TYPE);  // only from the owner's copy
}

bool ATGWMissile::CheckHitting() {
    if (Physics::InSphere(object.Position(), HITTING_DISTANCE, hitMask).empty()) return false;
    victim = ChooseVictim();
    if (!victim) return true;

    hit = Physics::Ray(object.Position(), object.Rotation().Forward(), HIT_CHECK_RAY_LENGTH, hitMask);
    if (!hit || !victim->object.Holds(*hit.Object()))
        DT::LogWarning("Victim ({0}) and hit transform ({1}) are not matching!", victim->object.name, hit ? hit.Object()->name : "");
    return true;
}

// The target if it is in reach, otherwise the nearest vehicle.
Ref<VehicleController> ATGWMissile::ChooseVictim() const {
    const Vec3 position = object.Position();
    auto vehicles = Hits::VehiclesInSphere(position, HITTING_DISTANCE, hitMask);
    std::erase_if(vehicles, [&](const auto& vehicle) { return vehicle->data->playerId == instantiationData.OwnerId; });
    if (vehicles.empty()) return {};
    return std::ranges::min(vehicles, {}, [&](const auto& one) { return one == target ? -1 : Distance(position, one->object.Position()); });
}

bool ATGWMissile::CheckOutOfMap() {
    return Distance(object.Position(), TargetPosition()) > OUT_OF_MAP_DISTANCE;
}

// The object stays for a while, so that the copies on other devices can finish their flight.
void ATGWMissile::Explode() {
    isExploded = true;
    for (const auto& part : object.Children()) part->Active(false);
    PlayExplosionEffects();
    if (IsMine()) CallAfter(DESTROY_DURATION, &ATGWMissile::DelayedNetworkDestroying);
}

void ATGWMissile::PlayExplosionEffects() {
    if (hit)
        EffectPoolDispatcher::GetFromPool(targetExplosionEffect, hit.point, Quat::Look(hit.normal), hit.Object());
    else
        EffectPoolDispatcher::GetFromPool(defaultExplosionEffect, object.Position(), object.Rotation());
    AudioDispatcher::PlayClipAtPosition(CollectionExtensions::GetRandomItemOrDefault(explosionSounds), object.Position());
}

// Once the damage is confirmed, the exploded missile is only needed until its copies have exploded, too.
void ATGWMissile::OnTankDamageApplied(const AppliedDamage& damage) {
    if (!owner || damage.shellType != SHELL_TYPE || damage.attackerId != owner->OwnerId()) return;
    if (IsMine() && isExploded) {
        CancelCalls();
        CallAfter(CONFIRMED_DURATION, &ATGWMissile::DelayedNetworkDestroying);
    } else if (!IsMine() && target && target->data->playerId == damage.victimId) {
        guidance.HurryToTarget();
        hitMask = 0;  // nothing stops it any more
    }
}

// Its owner has left or hit nobody, and ended this copy in flight.
void ATGWMissile::WhenDestroyed() {
    if (!isExploded && WasEndedByItsOwner()) PlayExplosionEffects();
}
