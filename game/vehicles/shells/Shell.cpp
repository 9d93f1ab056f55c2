#include "game/vehicles/shells/Shell.h"

#include <cassert>

#include "engine/data/SceneClass.h"
#include "engine/math/Maths.h"
#include "engine/physics/Physics.h"
#include "game/battle/connection/BattleConnectManager.h"
#include "game/battle/connection/GameManagerConstants.h"
#include "game/battle/course/BattleController.h"
#include "game/battle/course/BattleEvents.h"
#include "game/battle/course/PlayerIds.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/foundation/tools/CollectionExtensions.h"
#include "game/foundation/tools/Format.h"
#include "game/options/Game.h"
#include "game/options/GameDataEditions.h"
#include "game/sound/AudioDispatcher.h"
#include "game/vehicles/base/VehicleController.h"
#include "game/vehicles/shells/ShellHitDispatcher.h"
#include "game/vehicles/shells/ShellPoolManager.h"
#include "game/world/crash/CrashTriggerBase.h"
#include "game/world/effects/EffectPoolDispatcher.h"

SCENE_CLASS(Shell, Component, trackingOwnersEnabled, speed, maxDistance, shotSound, shotSounds, blowSound, blowSounds, hitTemplate,
            terrainHitTemplate)

std::map<int, std::vector<Ref<Shell>>> Shell::allActiveShells;
std::map<int, std::pair<double, Vec3>> Shell::lastStrikes;

static Shared<AudioClip> OneOf(const std::vector<Shared<AudioClip>>& sounds, const Shared<AudioClip>& otherwise) {
    return sounds.empty() ? otherwise : CollectionExtensions::GetRandomItem(sounds);
}

void Shell::WhenWoken() {
    if (shellName.empty()) shellName = object.name;
}

void Shell::WhenEnabled() {
    id = ++currentId;
    if (trackingOwnersEnabled) allActiveShells[ownerId].push_back(this);
}

void Shell::WhenDisabled() {
    if (const auto owned = allActiveShells.find(ownerId); owned != allActiveShells.end()) std::erase(owned->second, Ref(this));
}

// ---- The shot

void Shell::SetPositionAndRotation(Vec3 position, Quat rotation) {
    object.Position(position);
    object.Rotation(rotation);
}

Shared<AudioClip> Shell::ShotSound() const {
    return OneOf(shotSounds, shotSound);
}

void Shell::Activate(const Ref<VehicleController>& owner, int damage, unsigned hitMask, int victimId, ShellType shellType) {
    if (owner->data->newbie) damage = TruncateToInt(GameManagerConstants::NEWBIE_DAMAGE_RATIO * float(damage));
    Arm(owner, damage, hitMask, victimId, shellType);
    Launch();
}

void Shell::Arm(const Ref<VehicleController>& owner, int damage, unsigned hitMask, int victimId, ShellType shellType) {
    assert(!object.Active());  // a shell in flight belongs to another shot
    ownerId = owner->data->playerId;
    Damage = damage;
    this->hitMask = hitMask;
    this->victimId = victimId;
    this->shellType = shellType;
}

void Shell::Launch() {
    isExploded = false;
    object.Active(true);
    if (IsLocal() && !BotOwns()) Dispatcher::Send(EventId::MyTankShots, AboutWeapon{shellType});
    Announce(true);
}

// Other players' shells stood still in the air while the game was paused. Now they would all explode at once.
void Shell::WhenPaused(bool paused) {
    if (!paused && object.Active() && !IsLocal()) Disactivate();
}

void Shell::Disactivate() {
    flightDistance = 0;
    object.Active(false);
    ShellPoolManager::ReturnToPool(this);
    Announce(false);
}

void Shell::Announce(bool flies) const {
    if (AnnouncesState() && GameData::IsGame(helicopters))
        Dispatcher::Send(EventId::ShellStateChanged, ShellFlight{flies, victimId, ownerId, shellType, id});
}

bool Shell::IsMain() const {
    return ownerId == BattleController::MyPlayerId();
}

bool Shell::BotOwns() const {
    return PlayerIds::IsBotId(ownerId);
}

bool Shell::IsLocal() const {
    return IsMain() || (BotOwns() && Disconnect::BattleConnectManager::IsMasterClient());
}

// ---- Flight

void Shell::EachFrame() {
    if (flightDistance > maxDistance) return Disactivate();

    // 1. Other players' vehicles are shown late, so their shots are bent here to meet the victim.
    const Vec3 position = object.Position();
    const auto victim = IsLocal() ? Ref<VehicleController>() : BattleController::Vehicle(victimId);
    if (victim && victim->IsAvailable()) object.Rotation(Quat::Look(victim->GetEntireAimBounds().Centre() - position));

    // 2. What is in the way in this frame. Weak spots may share a layer, so CheckHit asks whether their vehicle may be hit.
    const float deltaPos = (OwnerSpeed + speed) * Now::frameTime;
    const auto hit = Physics::SphereSweep(position, SHELL_RADIUS, object.Rotation().Forward(), deltaPos, hitMask);
    const bool isStopped = hit && BattleController::CheckHit(int(hitMask), hit);
    CrashTriggerBase::BreakOnTheWay(position, position + object.Rotation().Forward() * (isStopped ? hit.distance : deltaPos));
    if (isStopped) {
        if (!BreakThrough(hit)) Strike(hit);
        return;
    }

    object.Position(position + object.Rotation().Forward() * deltaPos);
    flightDistance += deltaPos;
}

// Breakable scenery doesn't stop a shell: it goes on just behind the hit.
bool Shell::BreakThrough(const Physics::Hit& hit) {
    const auto trigger = CrashTriggerBase::Beside(hit.Object());
    if (!trigger) return false;
    trigger->CallCrash({});
    object.Position(hit.point + object.Rotation().Forward() * 0.01f);
    return true;
}

void Shell::Strike(const Physics::Hit& hit) {
    lastStrikes[ownerId] = {Now::time, hit.point};
    Ref<VehicleController> victim;
    const bool hitsVehicle = VehicleController::TryGetHitTarget(hit, victim);
    if (IsLocal() && hitsVehicle) {
        const auto shooter = BattleController::Vehicle(ownerId);
        if (shooter && !VehicleController::AreFriends(shooter, victim)) HitEnemy(hit, victim, shooter);
    } else {  // a miss, or another player's shot, for which nobody here needs the event
        Dispatcher::Send(EventId::TankShotMissed, MissedShot{ownerId, shellType});
    }
    Explosion(hit, hitsVehicle, victim);
}

bool Shell::HasJustStruck(int ownerId, Vec3 place) {
    constexpr double recently = 0.6;  // seconds; the attacker's device collects hits for half of that
    constexpr float beside = 10;      // metres
    const auto last = lastStrikes.find(ownerId);
    return last != lastStrikes.end() && Now::time - last->second.first < recently && Distance(last->second.second, place) < beside;
}

void Shell::HitEnemy(const Physics::Hit& hit, const Ref<VehicleController>& victim, const Ref<VehicleController>& shooter) {
    // 1. The damage goes to the victim's owner with the next batch.
    const bool critical = hit.collider->object.tag == "CritZone";
    const int damage = victim->CalcDamage(Damage, critical), hitId = victim->data->playerId;
    if (critical) victim->OnCritHit(shooter);
    ShellHitDispatcher::AccumulateDamage(hitId, ownerId, damage, victim->object.World().PointInside(hit.point), shellType);
    if (victim->IsMine()) return;

    // 2. The shooter sees the damage at once. The armour that counts comes later, from the victim's owner.
    if (victim->Armor() > 0) Dispatcher::Send(EventId::TankTakesDamage, TakenHit{hitId, damage, ownerId, shellType, /*hits=*/1, hit.point});
    victim->Armor(victim->Armor() - TruncateToInt(victim->TakenDamageRatio() * float(damage)));
    Dispatcher::Send(EventId::TankHealthChanged, HealthChange{hitId, victim->Armor()});
}

// ---- Its end

void Shell::Explosion(Vec3 position, bool hitsVehicle, const Ref<VehicleController>& victim) {
    Explode(hitsVehicle, position, {}, victim);
}

void Shell::Explosion(const Physics::Hit& hit, bool hitsVehicle, const Ref<VehicleController>& victim) {
    Explode(hitsVehicle, hit.point, Quat::Look(hit.normal), victim);
}

void Shell::Explode(bool hitsVehicle, Vec3 position, Quat rotation, const Ref<VehicleController>& victim) {
    isExploded = true;
    AudioDispatcher::PlayClipAtPosition(OneOf(blowSounds, blowSound), position);
    PlayEffect(hitsVehicle, position, rotation, victim);
    Disactivate();
}

void Shell::PlayEffect(bool hitsVehicle, Vec3 position, Quat rotation, const Ref<VehicleController>& victim) {
    if (hitsVehicle && victim && UseEffectMover())
        EffectPoolDispatcher::GetFromPool(hitTemplate, position, rotation, victim->Body());
    else
        EffectPoolDispatcher::GetFromPool(terrainHitTemplate, position, rotation);
}

bool Shell::UseEffectMover() const {
    return GameData::IsGame(Game::Aircrafts);
}

std::string Shell::ToString() const {
    return "Shell { " + Format("shellName = {0}, shellType = {1}, ownerId = {2}", shellName, shellType, ownerId) + " }";
}
