// Firing in the air. Owners only send the start and the end of a burst, and every device fires its own copies of the shells.

#include "engine/animation/Animation.h"
#include "engine/math/Maths.h"
#include "engine/physics/Physics.h"
#include "game/battle/connection/GameManagerConstants.h"
#include "game/battle/course/BattleEvents.h"
#include "game/battle/course/GameDataBattle.h"
#include "game/foundation/tools/CollectionExtensions.h"
#include "game/sound/AudioDispatcher.h"
#include "game/vehicles/flying/FlightController.h"
#include "game/vehicles/shells/Shell.h"
#include "game/world/effects/EffectPoolDispatcher.h"

// ---- The gun

bool FlightController::PrimaryFire() {
    if (!RegisterGunShot()) return false;
    DoPrimaryFireAsync();
    return true;
}

// From afar, the hull is drawn larger, and it still has that size when another player's shot arrives. Shells from muzzles that far apart
// would fly past the victim on both sides.
static Vec3 TrueMuzzle(const SceneObject& hull, Vec3 drawn) {
    return hull.Position() + (drawn - hull.Position()) / hull.pose.scale.x;
}

Task<> FlightController::DoPrimaryFireAsync() {
    const auto point = NextPoint(shootEffectPoints, currentShotPointIndex);
    if (!point) co_return;
    // Shells of bots and of other players leave straight ahead.
    const Quat rotation = IsMain() ? RotationToAim(point) : point->Rotation();
    const auto shell = co_await AwaitShell(primaryShellInfo.shellTemplateName);
    if (!shell) co_return;

    shell->SetPositionAndRotation(TrueMuzzle(*Body(), point->Position()), rotation);
    Launch(shell, point, ShellType::Usual, Attack(), burstTargetId);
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
    // False for a missile: until a plane's gun fires again, a held button launches no other missile. Helicopters ignore this.
    continuousFire = (shellType == ShellType::Usual ? primaryShellInfo : GunShellInfo::GetShellInfoForType(shellType)).continuousFire;

    // A muzzle that pokes into a wall would otherwise fire out of the other side.
    static const uint32_t scenery = Layers::Mask({"Default", "Terrain"});
    const Vec3 hull = object.Position(), muzzle = shell->object.Position();
    if (const auto wall = Physics::Line(hull, muzzle, scenery, Physics::Triggers::Ignored))
        shell->object.Position(Lerp(hull, wall.point, 0.9f));
    shell->OwnerSpeed = std::abs(CurrentSpeed());
    // Damage is in whole points. Shots of the gun save up their fractions until one of them can add a whole point.
    shell->Activate(this, damage + (shellType == ShellType::Usual ? TakeLeftAttack() : 0), HitMask(), victimId, shellType);
}

// In the air, critical hits do no extra damage.
int FlightController::CalcDamage(int attack, bool critHit) {
    if (attack <= 0) return 0;
    float damage = float(attack);
    if (data->newbie) damage /= GameManagerConstants::NEWBIE_DAMAGE_RATIO;
    constexpr float roundingUp = 0.5f;  // points added to each hit. Fractions are carried over, so even small gains of damage count
    float whole = 0;
    damageLeft = std::modf(damageLeft + damage * GameData::normDamageRatio + roundingUp, &whole);
    return TruncateToInt(whole);
}

// ---- Bursts

// A burst can be so short that its end arrives before the next frame here. That is why the first shell is fired at once.
void FlightController::OnStartBurstFire(const AimedBurst& fire) {
    if (fire.playerId != data->playerId) return;
    BeginBurstWith(fire.shellType);
    burstTargetId = fire.targetId;
    if (IsMine() || !IsAvailable()) return;
    GetWeapon(DefaultShellType()).IsReloaded = true;  // its owner has fired, so it was loaded
    PrimaryFire();
}

void FlightController::OnStopBurstFire(const BurstFire& fire) {
    if (fire.playerId == data->playerId) burst = false;
}

void FlightController::BeginBurstWith(ShellType shellType) {
    burst = true;
    // Only the owner's gun changes its shell here. So far every burst names the shell that the gun already has, so nothing changes.
    if (IsMine() && shellType != primaryShellInfo.type) primaryShellInfo = GunShellInfo::GetShellInfoForType(shellType);
}
