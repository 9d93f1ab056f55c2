#include "game/vehicles/consumables/MachineGun.h"

#include "engine/data/SceneClass.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/foundation/tools/DT.h"
#include "game/vehicles/base/VehicleController.h"
#include "game/vehicles/consumables/ConsumableInfo.h"
#include "game/vehicles/shells/Shell.h"
#include "game/vehicles/shells/ShellPoolManager.h"

SCENE_CLASS(MachineGun, Component, shellTemplateName, firstShotSounds, moreShotSounds, shotEffect, shotDelay)

void MachineGun::SetUp() {
    SuperWeapon::SetUp();
    StartShooting();
    Dispatcher::Subscribe(EventId::TankKilled, this, &MachineGun::OnTankKilled);
    if (IsMine() && !owner->IsAvailable()) Shutdown();  // its owner has been destroyed meanwhile
}

void MachineGun::CheckContent() {
    if (shotDelay < LEAST_SHOT_DELAY) DT::LogError(&object, "The gun fires faster than its hits count");
}

void MachineGun::StartShooting() {
    isShooting = true;
    nextShotTime = Now::time + shotDelay;
    CallAfter(consumableInfo->duration, &MachineGun::Shutdown);
}

void MachineGun::EachFrame() {
    if (isShooting && IsReloaded()) Shoot();
}

Task<> MachineGun::Shoot() {
    const bool isFirst = ++shotCount <= FIRST_SHOTS_AMOUNT;
    const int damage = CalcPower(/*target=*/{});
    nextShotTime += shotDelay;  // counted from now instead, each delay would be rounded up to whole frames

    const auto shell = co_await ShellPoolManager::GetShell(shellTemplateName);
    if (!Alive() || !owner) co_return;

    constexpr float volume = 1.1f;
    shell->OwnerSpeed = std::abs(owner->ForwardSpeed());
    shell->SetPositionAndRotation(object.Position(), Quat::Look(ShotDirection(shell->speed + shell->OwnerSpeed)));
    shell->Activate(owner, damage, owner->HitMask(), Shell::NoVictim, SHELL_TYPE);
    PlayShot(isFirst ? firstShotSounds : moreShotSounds, volume);
}

Vec3 MachineGun::ShotDirection(float shellSpeed) const {
    if (!owner->IsMain()) return GetCloneShotDirection(shellSpeed);
    if (!owner->TargetAimed()) return object.Rotation().Forward();
    return Ahead(owner->Target(), owner->TargetPosition(), shellSpeed) - object.Position();
}

// What other players aim at isn't known here, so their gun keeps to its first target for as long as it can reach it.
Vec3 MachineGun::GetCloneShotDirection(float shellSpeed) const {
    const Vec3 forward = object.Rotation().Forward();
    if (!target) return forward;
    const Vec3 toTarget = Ahead(target, target->GetEntireAimBounds().Centre(), shellSpeed) - object.Position();
    return Angle(toTarget, forward) <= owner->MaxShootAngle() ? toTarget : forward;
}

void MachineGun::OnTankKilled(const Kill& kill) {
    if (IsMine() && IsOwnersDeath(kill)) Shutdown();
}

void MachineGun::Shutdown() {
    isShooting = false;
    CancelCalls();
    DestroyOverNetwork();  // does nothing on other devices
}
