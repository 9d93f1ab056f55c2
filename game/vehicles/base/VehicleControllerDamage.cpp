// How a vehicle is destroyed, and how it comes back. VehicleDamage takes the hits.

#include "engine/drawing/scene/Camera.h"
#include "engine/math/Maths.h"
#include "engine/navigation/NavigationObstacle.h"
#include "engine/physics/RigidBody.h"
#include "game/battle/connection/GameManagerConstants.h"
#include "game/battle/course/BattleController.h"
#include "game/battle/course/BattleEvents.h"
#include "game/battle/course/GameDataBattle.h"
#include "game/battle/course/SpawnPoints.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/foundation/events/Refusals.h"
#include "game/foundation/tools/DT.h"
#include "game/foundation/tools/MiscTools.h"
#include "game/link/catalogue/VehicleInfo.h"
#include "game/peers/Peer.h"
#include "game/sound/AudioDispatcher.h"
#include "game/vehicles/base/CloneStates.h"
#include "game/vehicles/base/PublishedValues.h"
#include "game/vehicles/base/VehicleController.h"
#include "game/vehicles/base/VehicleDamage.h"
#include "game/vehicles/base/VehicleLayers.h"
#include "game/vehicles/consumables/ActiveEffects.h"
#include "game/vehicles/sound/VehicleSounds.h"
#include "game/world/effects/EffectPoolDispatcher.h"

int VehicleController::CalcDamage(int attack, bool critHit) {
    const auto info = VehicleInfo();
    const bool critical = critHit && info && !info->isIgnoringCritHits;
    float damage = attack;
    if (data->newbie) damage /= GameManagerConstants::NEWBIE_DAMAGE_RATIO;  // newcomers take half the damage
    damage *= MiscTools::RandomBetween(GameManagerConstants::RANDOM_DAMAGE_RATIO_LOWER_BOUND,
                                       GameManagerConstants::RANDOM_DAMAGE_RATIO_UPPER_BOUND);
    return TruncateToInt(damage * (critical ? GameData::critDamageRatio : GameData::normDamageRatio));
}

void VehicleController::RestartRegeneration() {
    if (!IsMine()) return;
    CancelCalls(&VehicleController::Regenerate);
    if (Regeneration() != 0) CallEvery(1, &VehicleController::Regenerate);
}

void VehicleController::Regenerate() {
    if (isAvailable && !IsCrashing() && Armor() != MaxArmor())
        Dispatcher::Send(EventId::TankTakesDamage, TakenHit{data->playerId, -Regeneration()});  // negative damage repairs
}

// ---- Death

void VehicleController::OnArmorGone(int attackerId, ShellType shellType) {
    Dispatcher::Send(EventId::TankKilled, Kill{data->playerId, attackerId, shellType}, Dispatcher::EventTargetType::ToAll);
}

// The player has ended their battle and won't come back to it.
void VehicleController::OnVehicleExploded(int playerId) {
    if (playerId != data->playerId) return;
    Explode();
    if (!IsMine()) cloneStates->LockAvailability(INFINITY);
}

void VehicleController::Explode() {
    Peers::Lives::End(*this);
    if (!IsMine()) cloneStates->LockAvailability();  // also if it has respawned and died again before this device showed it
    if (!isAvailable) return;
    if (Camera::Main()) {
        PlayExplosionEffect();
        PlayExplosionSound();
    }
    IsAvailable(false);
    if (!IsMine()) return;
    effects->CancelAllEffects();
    for (auto& [type, weapon] : weapons) weapon.InstantReload();
}

void VehicleController::PlayExplosionEffect() {
    const Vec3 place = object.Position();
    EffectPoolDispatcher::GetFromPool(explosionTemplate, place, Quat::Look(Camera::Main()->object.Position() - place));
}

// The player's own explosion moves with the camera. Another vehicle's stays where it is seen: a vehicle also explodes when its player
// leaves, and everything attached to it disappears then.
void VehicleController::PlayExplosionSound() {
    const auto ears = Ears();
    AudioDispatcher::PlayClipAtPosition(explosionSound, (ears ? *ears : object).Position(), ears);
}

Ref<SceneObject> VehicleController::Ears() const {
    return IsMain() ? &Camera::Main()->object : nullptr;
}

void VehicleController::IsAvailable(bool value) {
    if (isAvailable == value) return;
    isAvailable = value;
    if (value) damage->BeginLife();
    IsVisible(value);
    ApplyAvailability();
}

void VehicleController::ApplyAvailability() {
    layers->IsInParallelWorld(!isAvailable);
    if (SelfObstacle) SelfObstacle->Enabled(isAvailable);
    rb->kinematic = !isAvailable || !IsMine();
    rb->fastestPush = IsMine() ? INFINITY : Peers::FastestOf(*this);  // or a vehicle that jumps back and forth could throw others around
    Dispatcher::Send(EventId::TankAvailabilityChanged, AvailabilityChange{data->playerId, isAvailable});
    sounds->ApplyAvailability(isAvailable);
}

void VehicleController::OnTankKilledForMain(const Kill& kill) {
    if (kill.victimId != data->playerId) return;
    Dispatcher::Send(EventId::ZoomStateChanged, EventInfo_B(false));
    ResetGunsight();
}

void VehicleController::OnVehLeavesForMain(int playerId) {
    if (playerId == TargetId()) ResetGunsight();
}

// ---- Respawn

void VehicleController::MakeRespawn(bool restoreLife) {
    const Pose point = SpawnPoints::instance->GetRandomPoint(this, data->teamId);
    MakeRespawn(point.position, point.rotation, restoreLife);
}

void VehicleController::MakeRespawnForced(bool restoreLife) {
    const Pose point = SpawnPoints::instance->GetRandomPointForced(this);
    MakeRespawn(point.position, point.rotation, restoreLife);
}

void VehicleController::MakeRespawn(Vec3 position, Quat rotation, bool restoreLife) {
    NetView->Call("Respawn", {position, rotation, restoreLife});
}

// Only the vehicle's owner may respawn it.
void VehicleController::RespawnCalled(Vec3 position, Quat rotation, bool restoreLife, CallInfo call) {
    if (call.sender != NetView->Owner() || !IsPossible(position, rotation))
        return Refusals::Log(call.sender, "A respawn was refused; player {0} asked for it", call.sender);
    if (!IsMine() && !Peers::Place::Return(*this, position, call.sentAt))
        return Refusals::Log(call.sender, "A respawn of player {0} was refused: {1}", call.sender, Refusals::Why());
    const bool isNewLife = !isAvailable || IsCrashing() || Peers::Lives::IsOver(*this);
    // Another player's vehicle gets its armour back only if it was destroyed.
    if (m_isInitialized) Respawn(position, rotation.Normalised(), restoreLife && (isNewLife || IsMine()));
    if (!isNewLife || IsMine()) return;
    damage->BeginLife();  // it may be destroyed again before its first state arrives
    Peer::ReturnsToLife(*this);
}

// The others see it again when the owner's next state arrives.
void VehicleController::Respawn(Vec3 position, Quat rotation, bool restoreLife) {
    if (restoreLife) Armor(MaxArmor());
    Dispatcher::Send(EventId::TankHealthChanged, HealthChange{data->playerId, Armor()});

    if (Turret()) Turret()->pose.rotation = {};
    lastTurretLocalRotationY = 0;
    cloneStates->correctVelocity = {};
    if (IsMine()) {
        object.Position(position);
        object.Rotation(rotation);
        rb->Velocity({});  // it may have fallen out of the map
        rb->Spin({});
        storedVehiclePosition = position;
        IsAvailable(true);
        published->PublishArmor();  // players who join later didn't get this call, and would read the wreck's armour
    }
    Dispatcher::Send(EventId::TankRespawned, AboutPlayer{data->playerId});

    if (!IsMain()) return;
    RemoveAllItems();
    Dispatcher::Send(EventId::MyTankRespawned);
    AudioDispatcher::PlayClip(respawnSound);  // without a position, because the camera may still be far away
}

void VehicleController::RemoveAllItems() {
    items.clear();
}
