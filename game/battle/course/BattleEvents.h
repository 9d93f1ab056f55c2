#pragma once

#include "engine/base/Enum.h"
#include "engine/math/Vec.h"
#include "game/foundation/events/EventRecord.h"
#include "game/vehicles/gear/EngineState.h"
#include "game/vehicles/weapons/GunShellInfo.h"
#include "rules/BonusType.h"

// The contents of a battle's events. Players and vehicles are identified by the player's number.

// The first number in an event: nearly all begin with the player that they are about. Returns 0 for payloads that other devices never send.
int PlayerOf(EventInfo& info);

// For events that only name a player. Handlers take `int playerId`.
struct AboutPlayer {
    int playerId = 0;
    EVENT_RECORD(AboutPlayer, EventInfo_I, TankJoinedBattle, TankRespawned, TankOutOfTime, PlayerKickout, TankLeftTheGame, RevengeDone,
                 NewPlayerConnected, PlayerDisconnected, VehicleCrashing, NormalDisconnectNotice, StartTurretRotation, StopTurretRotation,
                 FlagSettingsChanged, BattleVehicleMaterialsChanged, BattleVehicleMaterialsPooled, VehicleExploded, KillCounted,
                 SideChanged)
};

// About the player's own vehicle.
struct AboutWeapon {
    GunShellInfo::ShellType shellType{};
    EVENT_RECORD(AboutWeapon, EventInfo_I, MyTankShots, WeaponOverheated, WeaponReloaded)
};

// A vehicle that crashes is its own attacker.
struct Kill {
    int victimId = 0, attackerId = 0;
    GunShellInfo::ShellType shellType{};
    EVENT_RECORD(Kill, EventInfo_III, TankKilled)
};

// The helicopter begins to fall, and TankKilled follows when it explodes.
struct HelicopterKill {
    int victimId = 0, attackerId = 0;
    Vec3 place;
    EVENT_RECORD(HelicopterKill, EventInfo_IIV, HelicopterKilled)
};

// TankTakesDamage: the vehicle was hit. Its owner decides how much armour it loses, and sends TankDamageApplied.
// ShellHit: the same for shells that fly; the point is then in the victim's own space.
struct TakenHit {
    int victimId = 0, damage = 0, attackerId = 0;
    GunShellInfo::ShellType shellType{};
    int hits = 1;  // the damage is the sum of this many
    Vec3 point;
    EVENT_RECORD(TakenHit, EventInfo_U, TankTakesDamage, ShellHit)
};

// How much armour the vehicle has lost.
struct AppliedDamage {
    int victimId = 0, damage = 0, attackerId = 0;
    GunShellInfo::ShellType shellType{};
    Vec3 point;
    EVENT_RECORD(AppliedDamage, EventInfo_U, TankDamageApplied)
    bool IsToOwnVehicle() const;
};

struct HealthChange {
    int playerId = 0, armor = 0;
    EVENT_RECORD(HealthChange, EventInfo_II, TankHealthChanged)
};

// Whether the vehicle is in play.
struct AvailabilityChange {
    int playerId = 0;
    bool isAvailable = false;
    EVENT_RECORD(AvailabilityChange, EventInfo_II, TankAvailabilityChanged)
};

struct EngineChange {
    int playerId = 0;
    EngineState state{};
    EVENT_RECORD(EngineChange, EventInfo_II, EngineStateChanged)
};

struct RotationChange {
    int playerId = 0;
    VehicleRotationState state{};
    EVENT_RECORD(RotationChange, EventInfo_II, VehicleRotationStateChanged)
};

struct DrawnBodykit {
    int playerId = 0, bodykitId = 0;  // 0: it was taken off
    EVENT_RECORD(DrawnBodykit, EventInfo_II, BattleCamouflageDrawn, BattleStickerDrawn)
};

// A bot of the team has got a layer of its own, or lost it.
struct BotLayer {
    int teamId = 0, layer = 0;
    EVENT_RECORD(BotLayer, EventInfo_II, NewLayerInTeamMask, OffLayerInTeamMask)
};

// A player has touched a bonus.
struct BonusRequest {
    int bonusId = 0, playerId = 0;
    EVENT_RECORD(BonusRequest, EventInfo_II, TryingTakeItem)
};

// The master gives a bonus to a player.
struct TakenItem {
    BonusType type{};
    int amount = 0, takerId = 0;
    EVENT_RECORD(TakenItem, EventInfo_III, ItemTaken)
};

struct DestroyedBonus {
    BonusType type{};
    int bonusId = 0;
    EVENT_RECORD(DestroyedBonus, EventInfo_II, BonusDestroyed)
};

// ConsumableUsed: which consumable. TankEffectCancelled: which effect.
struct PlayerAction {
    int playerId = 0, id = 0;
    EVENT_RECORD(PlayerAction, EventInfo_II, TankEffectCancelled, ConsumableUsed)
};

// A ready-made message, whose `id` is one of Command.
struct ChatCall {
    // Command 3 has the text battleChatCommand_3 and the voice line VoiceEventKey::ChatMyAttack + 3.
    INNER_ENUM(Command, Attack, Affirmative, HelpMe, NotInterfere, Negative, Thanks, Killing)  // Killing marks the line of a kill

    int playerId = 0, id = 0;
    EVENT_RECORD(ChatCall, EventInfo_U, BattleChatCommand)
};

// A gun ends a burst.
struct BurstFire {
    int playerId = 0;
    GunShellInfo::ShellType shellType{};
    EVENT_RECORD(BurstFire, EventInfo_II, StopBurstFire)
};

// A gun begins a burst, or a helicopter's gun ends one. The target is -1 if there is none.
struct AimedBurst {
    int playerId = 0;
    GunShellInfo::ShellType shellType{};
    int targetId = 0;
    EVENT_RECORD(AimedBurst, EventInfo_III, StartBurstAimedFire, StopBurstAimedFire)
};

// A missile or a flare. The point is in the target's own space.
struct SecondaryShot {
    int playerId = 0;
    GunShellInfo::ShellType shellType{};
    int targetId = 0;
    Vec3 point;
    EVENT_RECORD(SecondaryShot, EventInfo_IIIV, SecondaryWeaponUsed)
};

struct MissedShot {
    int playerId = 0;
    GunShellInfo::ShellType shellType{};
    EVENT_RECORD(MissedShot, EventInfo_II, TankShotMissed)
};

// A player has a target in sight, or no longer has.
struct AimedTarget {
    int playerId = 0, targetId = 0;
    bool isAimed = false;
    EVENT_RECORD(AimedTarget, EventInfo_IIB, TargetAimed)
};

// SACLOSAimed: a player's missile has locked on, or lost its target. TargetLockChanged: the local player's gun has locked on to this
// player; when it loses the target, no player is named.
struct LockOn {
    int playerId = 0;
    bool isLocked = false;
    EVENT_RECORD(LockOn, EventInfo_IB, SACLOSAimed, TargetLockChanged)
};

// A shell has been fired, or its flight is over.
struct ShellFlight {
    bool flies = false;
    int victimId = 0, ownerId = 0;
    GunShellInfo::ShellType shellType{};
    int shellId = 0;
    EVENT_RECORD(ShellFlight, EventInfo_BIIII, ShellStateChanged)
};
