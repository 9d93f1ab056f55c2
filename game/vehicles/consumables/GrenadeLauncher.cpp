#include "game/vehicles/consumables/GrenadeLauncher.h"

#include "engine/data/SceneClass.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/foundation/tools/DT.h"
#include "game/vehicles/base/VehicleController.h"
#include "game/vehicles/consumables/ConsumableInfo.h"
#include "game/vehicles/consumables/Grenade.h"

SCENE_CLASS(GrenadeLauncher, Component, grenadeTemplate, shotSounds, shotEffect, grenadesAmount, throwDelay)

void GrenadeLauncher::SetUp() {
    SuperWeapon::SetUp();
    if (IsMine() && !owner->IsAvailable()) return DestroyOverNetwork();  // its owner has been destroyed meanwhile
    SetTargetPosition();
    ThrowGrenades();
    Dispatcher::Subscribe(EventId::TankKilled, this, &GrenadeLauncher::OnTankKilled);
}

void GrenadeLauncher::CheckContent() {
    if (grenadesAmount > MOST_GRENADES) DT::LogError(&object, "The launcher throws more grenades than count");
}

void GrenadeLauncher::SetTargetPosition() {
    constexpr float blindThrow = 75;  // metres
    if (!target) DT::LogError("Cannot guide grenade launcher. Target is null!");
    aimPosition =
        target ? target->object.World().Point(aimPointLocalToTarget) : object.Position() + object.Rotation().Forward() * blindThrow;
}

void GrenadeLauncher::ThrowGrenades() {
    for (int i = 0; i < grenadesAmount; ++i) {
        initialGrenades.push_back(grenadeTemplate->object.Copy()->Get<Grenade>());
        initialGrenades.back()->Init(this, *consumableInfo);
    }
    CallEvery(throwDelay, &GrenadeLauncher::Throwing);
}

void GrenadeLauncher::Throwing() {
    if (initialGrenades.empty()) return CancelCalls(&GrenadeLauncher::Throwing);
    throwedGrenades.push_back(initialGrenades.front());
    initialGrenades.pop_front();
    // A moving target has left that place before the last grenade is thrown.
    const Vec3 at = target ? Ahead(target, target->object.World().Point(aimPointLocalToTarget), grenadeTemplate->speed) : aimPosition;
    throwedGrenades.back()->Throw(object.Position(), object.Rotation(), at, consumableInfo->activationTime);
    PlayShot(shotSounds);
    CountShot(SHELL_TYPE);
}

void GrenadeLauncher::SendDamage(const Ref<Grenade>& grenade) {
    DamageAround(grenade->object.Position(), SHELL_TYPE);
    DestroyIfDamageSent(grenade);
}

void GrenadeLauncher::DestroyIfDamageSent(const Ref<Grenade>& grenade) {
    std::erase(throwedGrenades, grenade);
    if (throwedGrenades.empty() && initialGrenades.empty()) DestroyOverNetwork();
}

void GrenadeLauncher::OnTankKilled(const Kill& kill) {
    if (IsOwnersDeath(kill)) DestroyOverNetwork();
}

// Grenades in flight go on, and explode without doing damage.
void GrenadeLauncher::WhenDestroyed() {
    for (const auto& grenade : initialGrenades)
        if (grenade) grenade->object.Destroy();
}
