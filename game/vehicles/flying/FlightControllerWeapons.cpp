// Aiming and firing in the air. A burst is told only when it begins and ends: every client fires its own copies of the shells.

#include "engine/animation/Animation.h"
#include "engine/drawing/scene/Camera.h"
#include "engine/math/Maths.h"
#include "engine/physics/Physics.h"
#include "engine/sprites/BaseSprite.h"
#include "game/battle/connection/GameManagerConstants.h"
#include "game/battle/course/BattleController.h"
#include "game/battle/course/BattleEvents.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/foundation/tools/CollectionExtensions.h"
#include "game/hud/panels/BattleGUI.h"
#include "game/options/GameData.h"
#include "game/vehicles/flying/FlightController.h"
#include "game/vehicles/shells/Shell.h"
#include "game/world/effects/EffectPoolDispatcher.h"
#include "game/world/sound/AudioDispatcher.h"

// ---- The gun

bool FlightController::PrimaryFire() {
    if (!RegisterGunShot()) return false;
    ShowReloading(DefaultShellType());
    DoPrimaryFireAsync();
    return true;
}

Task<> FlightController::DoPrimaryFireAsync() {
    const auto point = NextPoint(shootEffectPoints, currentShotPointIndex);
    if (!point) co_return;
    // Bots' shells, and the copies of other players', leave straight ahead.
    const Quat rotation = IsMain() ? RotationToAim(point) : point->Rotation();
    const auto shell = co_await AwaitShell(primaryShellInfo.shellTemplateName);
    if (!shell) co_return;

    shell->SetPositionAndRotation(point->Position(), rotation);
    Launch(shell, point, ShellType::Usual, Attack(), Shell::NoVictim);
    using enum AudioDispatcher::Channel;
    AudioDispatcher::PlayClipAtPosition(ShotSound(), IsMain() ? SpatialBlendOff : Master, point->Position());
}

Shared<AudioClip> FlightController::ShotSound() {
    return shotSounds.empty() ? shotSound : CollectionExtensions::GetRandomItem(shotSounds);
}

// ---- Any shell

void FlightController::Launch(const Ref<Shell>& shell, const Ref<SceneObject>& point, ShellType shellType, int damage, int victimId) {
    EffectPoolDispatcher::GetFromPool(shotTemplate, point->Position(), point->Rotation(), point);
    if (shootAnimation) shootAnimation->Play();
    continuousFire = (shellType == ShellType::Usual ? primaryShellInfo : GunShellInfo::GetShellInfoForType(shellType)).continuousFire;

    // A muzzle that pokes into a wall would fire out of its other side.
    static const uint32_t scenery = Layers::Mask({"Default", "Terrain"});
    const Vec3 hull = object.Position(), muzzle = shell->object.Position();
    if (const auto wall = Physics::Line(hull, muzzle, scenery, Physics::Triggers::Ignored))
        shell->object.Position(Lerp(hull, wall.point, 0.9f));
    shell->OwnerSpeed = std::abs(CurrentSpeed());
    // Damage is whole points: the gun's shots save up their fractions, and one of them brings what has come together.
    shell->Activate(this, damage + (shellType == ShellType::Usual ? TakeLeftAttack() : 0), hitMask, victimId, shellType);
}

// What a hit takes from this vehicle. In the air a critical one takes no more than another.
int FlightController::CalcDamage(int attack, bool critHit) {
    if (attack <= 0) return 0;
    float damage = static_cast<float>(attack);
    if (data->newbie) damage /= GameManagerConstants::NEWBIE_DAMAGE_RATIO;
    constexpr float roundingUp = 0.5f;  // points: on average hits are rounded up, but no small gain of damage is lost in that
    float whole = 0;
    damageLeft = std::modf(damageLeft + damage * GameData::normDamageRatio + roundingUp, &whole);
    return TruncateToInt(whole);
}

// ---- Bursts

// A burst may last a single frame, so its end may arrive before this client's next one: the first shell goes out at once.
void FlightController::OnStartBurstFire(const BurstFire& fire) {
    if (fire.playerId != data->playerId) return;
    BeginBurstWith(fire.shellType);
    if (IsMine() || !IsAvailable()) return;
    GetWeapon(DefaultShellType()).IsReloaded = true;  // its owner knows best
    PrimaryFire();
}

void FlightController::OnStopBurstFire(const BurstFire& fire) {
    if (fire.playerId == data->playerId) burst = false;
}

void FlightController::BeginBurstWith(ShellType shellType) {
    burst = true;
    // Only the owner's gun changes its shell by this. So far each burst names the one that it has anyway, and nothing changes.
    if (IsMine() && shellType != primaryShellInfo.type) primaryShellInfo = GunShellInfo::GetShellInfoForType(shellType);
}

// ---- Aiming

void FlightController::MoveStaticGunsight() {
    const auto screen = BattleGUI::Instance;
    if (!screen) return;
    constexpr float farAhead = 2000;  // metres
    const Vec3 ahead = object.Position() + object.Rotation().Forward() * farAhead;
    if (screen->iGunSight)  // else this edition has plain pictures for sights
        screen->iGunSight->ShowStaticGunSight(ahead);
    else if (screen->StaticGunsight() && camera2d && Camera::Main())
        screen->StaticGunsight()->object.Position(camera2d->ViewportToWorld(Camera::Main()->WorldToViewport(ahead)));
}

void FlightController::SetAimLimits() {
    sqrMaxAimDistance = MaxAimDistance() * MaxAimDistance();
    minAimAngleCos = std::cos(MaxShootAngle() * Radians);
}

void FlightController::AimInCone() {
    // 1. It keeps its target while it can, though others may come nearer.
    float sqrDistance = sqrMaxAimDistance;
    const auto chosen = TargetCanBeCaptured(target, sqrDistance) ? target : NearestInCone(sqrDistance);
    if (!chosen) return ResetGunsight();
    aimPointInfo = {chosen->object.Position(), chosen};

    // 2. The old one goes first, since it takes the sight with it.
    const bool changed = chosen != target;
    if (changed) ResetGunsight();
    targetPosition = aimPointInfo.point;
    if (!IsBot()) BattleGUI::ShowGunSightForWorld(targetPosition, std::sqrt(sqrDistance));
    if (!changed) return;

    target = chosen;
    if (!IsBot()) target->IsMarked(true);
    Dispatcher::Send(EventId::TargetAimed, AimedTarget{data->playerId, target->data->playerId, true});
}

bool FlightController::TargetCanBeCaptured(const Ref<VehicleController>& vehicle, float& sqrDistance) {
    const bool isEnemy = vehicle && vehicle != this && vehicle->IsAvailable() && !vehicle->IsCrashing() && !AreFriends(this, vehicle);
    if (!isEnemy || !ShotPoint() || !CannonEnd()) return false;
    const Vec3 way = vehicle->object.Position() - object.Position();
    if (way.LengthSquared() > sqrDistance || Dot(ShotPoint()->Rotation().Forward(), way.Normalised()) < minAimAngleCos) return false;

    // The ray comes last, since it costs most. It leaves the muzzle: the pilot sees over rocks that his gun doesn't clear.
    const auto hit = Physics::Line(CannonEnd()->Position(), vehicle->object.Position(), hitMask, Physics::Triggers::Ignored);
    if (Ref<VehicleController> inTheWay; hit && (!TryGetHitTarget(hit, inTheWay) || inTheWay != vehicle)) return false;
    sqrDistance = way.LengthSquared();
    return true;
}

// Each one that passes narrows the limit, so the last is the nearest.
Ref<VehicleController> FlightController::NearestInCone(float& sqrDistance) {
    Ref<VehicleController> nearest;
    for (auto& [playerId, vehicle] : BattleController::allVehicles)
        if (TargetCanBeCaptured(vehicle, sqrDistance)) nearest = vehicle;
    return nearest;
}
