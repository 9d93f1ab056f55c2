#include "game/vehicles/shells/ShellHitDispatcher.h"

#include "engine/data/SceneClass.h"
#include "game/battle/course/BattleController.h"
#include "game/battle/course/BattleEvents.h"
#include "game/foundation/events/EventInfo_U.h"
#include "game/foundation/options/GameData.h"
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
}

// In the next battle the same numbers belong to strangers.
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
    for (const auto& [key, sum] : std::exchange(shellHits, {})) {  // those who hear of a hit may add another
        const auto [attackerId, victimId, shellType] = key;
        const auto victim = BattleController::Vehicle(victimId), attacker = BattleController::Vehicle(attackerId);
        if (!victim || !attacker || !attacker->IsMine()) continue;  // after a lost connection the player has another number
        Lives::Hurt(*victim, sum.Damage, attackerId, shellType);
        Hits::TellOwner(victim, EventId::ShellHit,
                        TakenHit{victimId, sum.Damage, attackerId, shellType, sum.Hits, sum.LastHitPosition}.Payload());
    }
}
