#pragma once

#include "engine/base/Enum.h"
#include "engine/math/Vec.h"
#include "game/foundation/events/EventRecord.h"
#include "game/vehicles/gear/EngineState.h"
#include "game/vehicles/weapons/GunShellInfo.h"
#include "rules/BonusType.h"

// The contents of a battle's events. Players and vehicles are identified by the player's number. The last line of a record names the
// payload that carries its fields.

// The first number in an event: nearly all begin with the player that they are about. Returns 0 for payloads that other devices never send.
int PlayerOf(EventInfo& info);

// TankJoinedBattle, TankRespawned, TankLeftTheGame and all others that only name a player. Handlers take `int playerId`.
struct AboutPlayer {
    int playerId = 0;
    EVENT_RECORD(AboutPlayer, EventInfo_I)
};

// WeaponReloaded, WeaponOverheated and MyTankShots: about the player's own vehicle.
struct AboutWeapon {
    GunShellInfo::ShellType shellType{};
    EVENT_RECORD(AboutWeapon, EventInfo_I)
};

// TankKilled. A vehicle that crashes is its own attacker.
struct Kill {
    int victimId = 0, attackerId = 0;
    GunShellInfo::ShellType shellType{};
    EVENT_RECORD(Kill, EventInfo_III)
};

// HelicopterKilled: it begins to fall, and TankKilled follows when it explodes.
struct HelicopterKill {
    int victimId = 0, attackerId = 0;
    Vec3 place;
    EVENT_RECORD(HelicopterKill, EventInfo_IIV)
};

// TankTakesDamage: the vehicle was hit. Its owner decides how much armour it loses, and sends TankDamageApplied.
// ShellHit: the same for shells that fly; the point is then in the victim's own space.
struct TakenHit {
    int victimId = 0, damage = 0, attackerId = 0;
    GunShellInfo::ShellType shellType{};
    int hits = 1;  // the damage is the sum of this many
    Vec3 point;
    EVENT_RECORD(TakenHit, EventInfo_U)
};

// TankDamageApplied: how much armour the vehicle has lost.
struct AppliedDamage {
    int victimId = 0, damage = 0, attackerId = 0;
    GunShellInfo::ShellType shellType{};
    Vec3 point;
    EVENT_RECORD(AppliedDamage, EventInfo_U)
    bool IsToOwnVehicle() const;
};

// TankHealthChanged
struct HealthChange {
    int playerId = 0, armor = 0;
    EVENT_RECORD(HealthChange, EventInfo_II)
};

// TankAvailabilityChanged: whether the vehicle is in play.
struct AvailabilityChange {
    int playerId = 0;
    bool isAvailable = false;
    EVENT_RECORD(AvailabilityChange, EventInfo_II)
};

// EngineStateChanged
struct EngineChange {
    int playerId = 0;
    EngineState state{};
    EVENT_RECORD(EngineChange, EventInfo_II)
};

// VehicleRotationStateChanged
struct RotationChange {
    int playerId = 0;
    VehicleRotationState state{};
    EVENT_RECORD(RotationChange, EventInfo_II)
};

// BattleCamouflageDrawn, BattleStickerDrawn: 0 when it is taken off.
struct DrawnBodykit {
    int playerId = 0, bodykitId = 0;
    EVENT_RECORD(DrawnBodykit, EventInfo_II)
};

// NewLayerInTeamMask, OffLayerInTeamMask: a bot of the team has got a layer of its own, or lost it.
struct BotLayer {
    int teamId = 0, layer = 0;
    EVENT_RECORD(BotLayer, EventInfo_II)
};

// TryingTakeItem: a player has touched a bonus.
struct BonusRequest {
    int bonusId = 0, playerId = 0;
    EVENT_RECORD(BonusRequest, EventInfo_II)
};

// ItemTaken: the master gives a bonus to a player.
struct TakenItem {
    BonusType type{};
    int amount = 0, takerId = 0;
    EVENT_RECORD(TakenItem, EventInfo_III)
};

// BonusDestroyed
struct DestroyedBonus {
    BonusType type{};
    int bonusId = 0;
    EVENT_RECORD(DestroyedBonus, EventInfo_II)
};

// ConsumableUsed: which consumable. TankEffectCancelled: which effect.
struct PlayerAction {
    int playerId = 0, id = 0;
    EVENT_RECORD(PlayerAction, EventInfo_II)
};

// BattleChatCommand: a ready-made message, whose `id` is one of Command.
struct ChatCall {
    // Command 3 has the text battleChatCommand_3 and the voice line VoiceEventKey::ChatMyAttack + 3.
    INNER_ENUM(Command, Attack, Affirmative, HelpMe, NotInterfere, Negative, Thanks, Killing)  // Killing marks the line of a kill

    int playerId = 0, id = 0;
    EVENT_RECORD(ChatCall, EventInfo_U)
};

// StartBurstFire, StopBurstFire
struct BurstFire {
    int playerId = 0;
    GunShellInfo::ShellType shellType{};
    EVENT_RECORD(BurstFire, EventInfo_II)
};

// StartBurstAimedFire, StopBurstAimedFire: by a helicopter.
struct AimedBurst {
    int playerId = 0;
    GunShellInfo::ShellType shellType{};
    int targetId = 0;
    EVENT_RECORD(AimedBurst, EventInfo_III)
};

// SecondaryWeaponUsed: a missile or a flare. The point is in the target's own space.
struct SecondaryShot {
    int playerId = 0;
    GunShellInfo::ShellType shellType{};
    int targetId = 0;
    Vec3 point;
    EVENT_RECORD(SecondaryShot, EventInfo_IIIV)
};

// TankShotMissed
struct MissedShot {
    int playerId = 0;
    GunShellInfo::ShellType shellType{};
    EVENT_RECORD(MissedShot, EventInfo_II)
};

// TargetAimed: a player has a target in sight, or no longer has.
struct AimedTarget {
    int playerId = 0, targetId = 0;
    bool isAimed = false;
    EVENT_RECORD(AimedTarget, EventInfo_IIB)
};

// SACLOSAimed: a player's missile has locked on, or lost its target. TargetLockChanged: the local player's gun has locked on to this
// player; when it loses the target, no player is named.
struct LockOn {
    int playerId = 0;
    bool isLocked = false;
    EVENT_RECORD(LockOn, EventInfo_IB)
};

// ShellStateChanged: a shell has been fired, or its flight is over.
struct ShellFlight {
    bool flies = false;
    int victimId = 0, ownerId = 0;
    GunShellInfo::ShellType shellType{};
    int shellId = 0;
    EVENT_RECORD(ShellFlight, EventInfo_BIIII)
};
