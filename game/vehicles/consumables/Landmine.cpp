#include "game/vehicles/consumables/Landmine.h"

#include "engine/data/SceneClass.h"
#include "engine/physics/Physics.h"
#include "engine/physics/SphereCollider.h"
#include "game/battle/course/BattleController.h"
#include "game/options/Game.h"
#include "game/options/GameDataEditions.h"
#include "game/sound/AudioDispatcher.h"
#include "game/vehicles/base/VehicleController.h"
#include "game/vehicles/consumables/ConsumableInfo.h"
#include "game/world/effects/EffectPoolDispatcher.h"

SCENE_CLASS(Landmine, Component, explosionEffect, explosionSound)

void Landmine::SetUp() {
    sphereCollider = object.GetFirstBelow<SphereCollider>();
    ApplyParameters();
    PutCorrectly();
}

void Landmine::ApplyParameters() {
    sphereCollider->radius = consumableInfo->activationRadius;
    if (IsMine()) CallAfter(consumableInfo->activationTime, &Landmine::Activation);
}

// Mines of vehicles that fly stay in the air.
void Landmine::PutCorrectly() {
    if (GameData::IsGame(flying)) return;
    constexpr float above = 0.5f, deepest = 100;  // metres; where it looks for the ground
    const Vec3 up = object.Rotation().Up();
    const auto ground = Physics::Ray(object.Position() + up * above, -Vec3::Up, deepest, BattleController::TerrainLayerMask());
    if (!ground) return;
    object.Position(ground.point);
    object.Rotation(Quat::FromTo(up, ground.normal) * object.Rotation());
}

void Landmine::CheckForExplode(const Ref<Collider>& collider) {
    if (!activated || exploded || !collider || !collider->object.GetAbove<VehicleController>()) return;
    exploded = true;
    PlayEffects();
    DamageAround(object.Position(), GunShellInfo::ShellType::Landmine);
    AnnounceEnd();
    DestroyOverNetwork();
}

void Landmine::PlayEffects() {
    EffectPoolDispatcher::GetFromPool(explosionEffect, object.Position(), /*rotation=*/{});
    AudioDispatcher::PlayClipAtPosition(explosionSound, object.Position());
}

void Landmine::WhenDestroyed() {
    if (WasEndedByItsOwner()) PlayEffects();  // on its owner's device CheckForExplode did it
    AnnounceEnd();                            // a second time on its owner's device, which does nothing
}
