#include "game/vehicles/consumables/Grenade.h"

#include "engine/data/SceneClass.h"
#include "engine/physics/PhysicsWorld.h"
#include "engine/physics/RigidBody.h"
#include "engine/physics/SphereCollider.h"
#include "game/foundation/tools/CollectionExtensions.h"
#include "game/gui/tools/MiscToolsScene.h"
#include "game/sound/AudioDispatcher.h"
#include "game/vehicles/base/VehicleController.h"
#include "game/vehicles/consumables/ConsumableInfo.h"
#include "game/vehicles/consumables/GrenadeLauncher.h"
#include "game/world/effects/EffectPoolDispatcher.h"

SCENE_CLASS(Grenade, Component, explosionEffect, explosionSounds, speed)

void Grenade::Init(const Ref<GrenadeLauncher>& launcher, const ConsumableInfo& info) {
    object.Active(false);
    this->launcher = launcher;
    owner = launcher->Owner();
    hitMask = owner->HitMask();
    object.GetFirstBelow<SphereCollider>(HiddenToo)->radius = info.activationRadius;
    object.Get<RigidBody>()->sweptLayers = launcher->HitMask();  // never its owner, who would stop it
}

void Grenade::Throw(Vec3 fromPosition, Quat rotation, Vec3 aimPosition, float activationDuration) {
    object.World({fromPosition, rotation});
    object.Active(true);
    const float timeToTarget = speed > 0 ? Distance(fromPosition, aimPosition) / speed : 0;
    object.Get<RigidBody>()->Velocity(CalculateThrowForce(fromPosition, aimPosition, timeToTarget));
    activationTime = Now::time + activationDuration;

    constexpr float longestFall = 10;  // seconds; outside the map a grenade hits nothing, and its launcher waits for it
    CallAfter(timeToTarget + longestFall, &Grenade::Explode);
}

// v = d / t - g t / 2
Vec3 Grenade::CalculateThrowForce(Vec3 origin, Vec3 target, float timeToTarget) {
    if (timeToTarget <= 0) return {};
    return (target - origin) / timeToTarget - PhysicsWorld::gravity * (timeToTarget / 2);
}

// Another player's grenade may find its owner and its victim on the same layer here.
bool Grenade::CheckExplosion(const Ref<Collider>& collider) const {
    return IsActivated() && !isExploded && collider && MiscTools::CheckIfLayerInMask(hitMask, collider->object.layer) &&
           !(owner && owner->object.Holds(collider->object));
}

void Grenade::TryExplode(const Ref<Collider>& collider) {
    if (CheckExplosion(collider)) Explode();
}

// Without its launcher it does no harm.
void Grenade::Explode() {
    if (std::exchange(isExploded, true)) return;
    if (launcher) launcher->SendDamage(this);
    PlayEffects();
    object.Destroy();
}

void Grenade::PlayEffects() {
    EffectPoolDispatcher::GetFromPool(explosionEffect, object.Position(), {});
    AudioDispatcher::PlayClipAtPosition(CollectionExtensions::GetRandomItemOrDefault(explosionSounds), object.Position());
}
