#include "game/vehicles/shells/ShellHitDispatcher.h"

#include "engine/data/SceneClass.h"
#include "game/battle/course/BattleController.h"
#include "game/battle/course/BattleEvents.h"
#include "game/battle/course/GameDataBattle.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/foundation/events/Refusals.h"
#include "game/foundation/tools/DT.h"
#include "game/peers/Peer.h"
#include "game/vehicles/base/VehicleController.h"
#include "game/vehicles/shells/Hits.h"

SCENE_CLASS(ShellHitDispatcher, Component)

std::map<std::tuple<int, int, GunShellInfo::ShellType>, ShellHitDispatcher::ShellHitInfo> ShellHitDispatcher::shellHits;

void ShellHitDispatcher::WhenWoken() {
    if (instance) {
        DT::LogError("There is more than one ShellHitDispatcher on scene. Last found deleted.");
        return Destroy();
    }
    instance = this;
}

void ShellHitDispatcher::BeforeFirstFrame() {
    CallEvery(GameData::shellHitSyncInterval, &ShellHitDispatcher::SyncShellHits);
    BattleController::Instance->NetView()->Answer("Hit", this, &ShellHitDispatcher::HitTold);
}

// Hits that weren't sent yet are dropped: in the next battle, other players have the same numbers.
void ShellHitDispatcher::WhenDestroyed() {
    if (instance == this) shellHits.clear();
}

void ShellHitDispatcher::AccumulateDamage(int victimId, int attackerId, int damage, Vec3 localPosition, GunShellInfo::ShellType shellType) {
    ShellHitInfo& sum = shellHits[{attackerId, victimId, shellType}];
    sum.Damage += damage;
    sum.Hits += 1;
    sum.LastHitPosition = localPosition;
}

void ShellHitDispatcher::SyncShellHits() {
    if (!Realtime().CurrentRoom()) return;
    for (const auto& [key, sum] : std::exchange(shellHits, {})) {  // handlers of a hit may add another
        const auto [attackerId, victimId, shellType] = key;
        Hits::Tell(EventId::ShellHit, {victimId, sum.Damage, attackerId, shellType, sum.Hits, sum.LastHitPosition});
    }
}

// Whoever runs the victim applies the damage. The others hear the hit and count the attacker's shots. `event` is ShellHit for shells that
// flew, and TankTakesDamage for guided missiles and items (Hits::SendDamage).
void ShellHitDispatcher::HitTold(int event, int victimId, int damage, int attackerId, int shellType, int hits, Vec3 point, CallInfo call) {
    const TakenHit hit{victimId, damage, attackerId, static_cast<GunShellInfo::ShellType>(shellType), hits, point};
    const auto victim = BattleController::Vehicle(victimId), attacker = BattleController::Vehicle(attackerId);
    const bool isOwn = call.sender == Realtime().LocalPlayerNumber();
    // The attacker's vehicle is gone, or is still being created. That takes a few frames, and its first hits may arrive meanwhile.
    if (!attacker && !isOwn) return;
    const bool isSendersShot = !attacker || attacker->OwnerId() == call.sender;
    if (!isSendersShot || !Peers::Shots::IsPossible(hit))
        return Refusals::Log(call.sender, "Player {0} told of an impossible hit", call.sender);
    if (!isOwn && !Peers::Shots::TakeToldHit(hit))
        return Refusals::Log(call.sender, "Player {0} can't have hit {1}: {2}", call.sender, victimId, Refusals::Why());
    if (!victim) return;
    // Another device could send any number as `event`, so only these two events can come of it.
    constexpr EventOf<TakenHit> byShells = EventId::ShellHit, byOthers = EventId::TankTakesDamage;
    const bool isByShells = event == int(EventId::ShellHit);
    if (isByShells) victim->PlayHitSound(victim->object.World().Point(point));
    if (victim->IsMine()) Peers::Shots::Land(isByShells ? byShells : byOthers, hit);
}
