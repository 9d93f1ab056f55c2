#include "game/vehicles/shells/Hits.h"

#include <algorithm>

#include "engine/physics/Physics.h"
#include "game/battle/course/BattleController.h"
#include "game/battle/course/BattleEvents.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/peers/Peer.h"
#include "game/vehicles/base/VehicleController.h"

std::vector<Ref<VehicleController>> Hits::VehiclesInSphere(Vec3 centre, float radius, unsigned layers) {
    std::vector<Ref<VehicleController>> vehicles;
    for (const auto& collider : Physics::InSphere(centre, radius, layers)) {
        const auto vehicle = collider->object.GetAbove<VehicleController>();
        if (vehicle && vehicle->IsInitialized() && !std::ranges::count(vehicles, vehicle)) vehicles.push_back(vehicle);
    }
    // Physics returns them in no particular order, but two battles with the same random seed must be the same.
    std::ranges::sort(vehicles, {}, [](const auto& vehicle) { return vehicle->data->playerId; });
    return vehicles;
}

// Mines, grenades and anti-tank missiles hurt everyone, even friends and whoever fired them.
bool Hits::MayHurt(const Ref<VehicleController>& attacker, const Ref<VehicleController>& victim, GunShellInfo::ShellType shellType) {
    using enum GunShellInfo::ShellType;
    return shellType == Landmine || shellType == Grenade_AGS || shellType == Missile_ATGW ||
           (victim != attacker && !VehicleController::AreFriends(attacker, victim));
}

void Hits::SendDamage(const Ref<VehicleController>& victim, int damage, int attackerId, GunShellInfo::ShellType shellType) {
    Tell(EventId::TankTakesDamage, {victim->data->playerId, damage, attackerId, shellType});
}

// A player who reconnects gets another number. What they fired under the old one hurts nobody.
void Hits::Tell(EventOf<TakenHit> id, const TakenHit& hit) {
    const auto victim = BattleController::Vehicle(hit.victimId), attacker = BattleController::Vehicle(hit.attackerId);
    if (!victim || !attacker || !attacker->IsMine() || !MayHurt(attacker, victim, hit.shellType)) return;
    Peers::Lives::Hurt(*victim, hit.damage, hit.attackerId, hit.shellType);
    BattleController::Instance->NetView()->Call(
        "Hit", {int(EventId(id)), hit.victimId, hit.damage, hit.attackerId, int(hit.shellType), hit.hits, hit.point});

    // The attacker's own counters need the event, too. If this device also runs the victim, the call above has already sent it. Hits
    // by shells come as ShellHit, and Shell::HitEnemy has already sent TankTakesDamage for each of them.
    if (id == EventId::TankTakesDamage && !victim->IsMine()) Dispatcher::Send(id, hit);
}
