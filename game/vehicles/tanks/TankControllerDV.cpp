#include "game/vehicles/tanks/TankControllerDV.h"

#include "engine/data/SceneClass.h"
#include "engine/objects/Layers.h"
#include "engine/physics/Contact.h"
#include "game/battle/course/BattleController.h"
#include "game/sound/AudioDispatcher.h"
#include "game/vehicles/gear/SmartWheelDV.h"
#include "game/world/effects/EffectPoolDispatcher.h"

SCENE_CLASS(TankControllerDV, TankController, MiddleBottomPoint, respawnEffect, hitTerrainSound)

Task<> TankControllerDV::OnNetInstantiate(Ref<NetworkView> view) {
    co_await TankController::OnNetInstantiate(view);
    if (!Alive()) co_return;
    smartWheels = object.GetBelow<SmartWheelDV>(HiddenToo);
    std::erase_if(wheels, [](const Ref<Wheel>& wheel) { return bool(wheel.As<SmartWheelDV>()); });
    for (auto& wheel : smartWheels)
        timeWithoutGroundContactMax = std::max(timeWithoutGroundContactMax, wheel->mutationOverTimeWithoutGroun.Length());
}

Ref<SceneObject> TankControllerDV::Suspension() {
    if (!suspension) suspension = object.Child("Suspension");
    return suspension;
}

void TankControllerDV::EachFrame() {
    TankController::EachFrame();
    ShowRespawnEffectIfNeed();
}

void TankControllerDV::ShowRespawnEffectIfNeed() {
    if (!needShowRespawnEffect || !IsAvailable() || !IsInitialized()) return;
    needShowRespawnEffect = false;
    if (MiddleBottomPoint)
        EffectPoolDispatcher::GetFromPool(respawnEffect, MiddleBottomPoint->Position(), MiddleBottomPoint->Rotation(), MiddleBottomPoint);
}

void TankControllerDV::Respawn(Vec3 position, Quat rotation, bool restoreLife) {
    TankController::Respawn(position, rotation, restoreLife);
    needShowRespawnEffect = true;
}

static bool IsTerrain(const Contact& contact) {
    return BattleController::TerrainLayerMask() & Layers::Bit(contact.layer);
}

// Doesn't call the base class, which would play a sound: Drovane's tanks collide silently.
void TankControllerDV::WhenContactBegins(const Contact& contact) {
    if (IsTerrain(contact)) ++groundTouchCounter;
}

void TankControllerDV::WhenContactEnds(const Contact& contact) {
    if (IsTerrain(contact)) --groundTouchCounter;
}

// Other devices' vehicles have no contacts with the terrain here, so they count as being on the ground.
bool TankControllerDV::CheckIsOnGround() {
    return !IsMine() || groundTouchCounter > 0;
}

// The handler makes sure that the voice isn't heard too often.
void TankControllerDV::OurVehicleTakeDamage() {
    if (IsAvailable() && Armor() > 0) damageTakenVoiceHandler.HandleEvent();
}

void TankControllerDV::PlayExplosionEffect() {
    EffectPoolDispatcher::GetFromPool(explosionTemplate, object.Position(), object.Rotation());
}

void TankControllerDV::CollectBoundColliders() {
    TankController::CollectBoundColliders();
    AddBoundColliders(Suspension());
}

void TankControllerDV::MissedShootSoundPlay(Vec3 point) {
    AudioDispatcher::PlayClipAtPosition(hitTerrainSound, point);
}
