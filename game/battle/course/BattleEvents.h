#pragma once

#include <optional>

#include "engine/math/Vec.h"
#include "game/battle/bonuses/BonusType.h"
#include "game/vehicles/weapons/GunShellInfo.h"

struct EventInfo;
struct EventInfo_U;

// What the events of a battle tell. `Of` reads a handler's payload, and gives none when it is of another form:
//     if (const auto kill = Kill::Of(info); kill && kill->victimId == me) ShowKiller(kill->attackerId);
// Players and vehicles are named by the player's number. EventId.h says what all other events carry.

// TankJoinedBattle, TankRespawned, TankLeftTheGame and all others that only name a player.
struct AboutPlayer {
    int playerId = 0;
    static std::optional<AboutPlayer> Of(EventInfo* info);
};

// WeaponReloaded, WeaponOverheated and MyTankShots: of the own vehicle.
struct AboutWeapon {
    GunShellInfo::ShellType shellType{};
    static std::optional<AboutWeapon> Of(EventInfo* info);
};

// TankKilled. Who crashes is his own attacker.
struct Kill {
    int victimId = 0, attackerId = 0;
    GunShellInfo::ShellType shellType{};
    static std::optional<Kill> Of(EventInfo* info);
};

// HelicopterKilled: it begins to fall, and TankKilled follows when it explodes.
struct HelicopterKill {
    int victimId = 0, attackerId = 0;
    Vec3 place;
    static std::optional<HelicopterKill> Of(EventInfo* info);
};

// TankTakesDamage: it is to lose armour. Its owner decides how much, and tells it by TankDamageApplied.
// ShellHit: the same for shells that fly; the point is then in the victim's own space.
struct TakenHit {
    int victimId = 0, damage = 0, attackerId = 0;
    GunShellInfo::ShellType shellType{};
    int hits = 1;  // the damage is the sum of so many
    Vec3 point;
    static std::optional<TakenHit> Of(EventInfo* info);
    EventInfo_U Payload() const;
};

// TankDamageApplied: so much it has lost.
struct AppliedDamage {
    int victimId = 0, damage = 0, attackerId = 0;
    GunShellInfo::ShellType shellType{};
    Vec3 point;
    static std::optional<AppliedDamage> Of(EventInfo* info);
    static std::optional<AppliedDamage> ToOwnVehicle(EventInfo* info);  // none of hits on others, too
};

// TankHealthChanged
struct HealthChange {
    int playerId = 0, armor = 0;
    static std::optional<HealthChange> Of(EventInfo* info);
};

// TankAvailabilityChanged: whether the vehicle is in play.
struct AvailabilityChange {
    int playerId = 0;
    bool isAvailable = false;
    static std::optional<AvailabilityChange> Of(EventInfo* info);
};

// ItemTaken: the master gives a bonus to a player.
struct TakenItem {
    BonusType type{};
    int amount = 0, takerId = 0;
    static std::optional<TakenItem> Of(EventInfo* info);
};

// ConsumableUsed: which consumable. BattleChatCommand: which call. TankEffectCancelled: which effect.
struct PlayerAction {
    int playerId = 0, id = 0;
    static std::optional<PlayerAction> Of(EventInfo* info);
};

// StartBurstFire, StopBurstFire; with a target StartBurstAimedFire, StopBurstAimedFire
struct Burst {
    int playerId = 0;
    GunShellInfo::ShellType shellType{};
    int targetId = 0;
    static std::optional<Burst> Of(EventInfo* info);
};

// SecondaryWeaponUsed: a missile or a flare. The point is in the target's own space.
struct Launch {
    int playerId = 0;
    GunShellInfo::ShellType shellType{};
    int targetId = 0;
    Vec3 point;
    static std::optional<Launch> Of(EventInfo* info);
};

// TankShotMissed
struct MissedShot {
    int playerId = 0;
    GunShellInfo::ShellType shellType{};
    static std::optional<MissedShot> Of(EventInfo* info);
};

// TargetAimed: a player has a target in his sight, or no longer.
struct Aiming {
    int playerId = 0, targetId = 0;
    bool isAimed = false;
    static std::optional<Aiming> Of(EventInfo* info);
};

// SACLOSAimed: a player's missile has locked on, or no longer. TargetLockChanged: the own gun has, and the player is its target.
struct LockOn {
    int playerId = 0;
    bool isLocked = false;
    static std::optional<LockOn> Of(EventInfo* info);
};

// ShellStateChanged: a shell has been fired, or its flight is over.
struct ShellFlight {
    bool flies = false;
    int victimId = 0, ownerId = 0;
    GunShellInfo::ShellType shellType{};
    int shellId = 0;
    static std::optional<ShellFlight> Of(EventInfo* info);
};
