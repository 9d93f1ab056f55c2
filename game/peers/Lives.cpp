#include "game/peers/Lives.h"

#include <algorithm>

#include "engine/objects/Now.h"
#include "game/battle/connection/Clanmate.h"
#include "game/battle/course/BattleController.h"
#include "game/battle/course/BattleEvents.h"
#include "game/battle/course/GameDataBattle.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/foundation/events/Refusals.h"
#include "game/options/Game.h"
#include "game/options/GameDataEditions.h"
#include "game/peers/Peer.h"
#include "game/vehicles/base/VehicleController.h"

namespace Peers {
static Lives& Of(VehicleController& vehicle) {
    return Peer::Of(vehicle).life;
}

// ---- In play

// A vehicle without armour was destroyed before this player joined.
void Lives::Made(VehicleController& vehicle) {
    Begin(vehicle);
    Of(vehicle).armor = vehicle.Armor();
    if (vehicle.Armor() == 0) Of(vehicle).goneUntil = Now::realTime;
}

void Lives::Begin(VehicleController& vehicle) {
    Of(vehicle) = {};
    Of(vehicle).armor = vehicle.MaxArmor();
}

bool Lives::IsOver(VehicleController& vehicle) {
    return Of(vehicle).goneUntil > 0;
}

// States from before its end may still arrive, and must not bring it back into play.
void Lives::End(VehicleController& vehicle) {
    Lives& life = Of(vehicle);
    life.due.clear();
    life.goneUntil = Now::realTime + GameData::respawnTime;
    life.owed = life.grown = 0;
}

// A state alone never takes the vehicle out of play. Only events such as TankKilled do.
bool Lives::Follow(VehicleController& vehicle, bool told) {
    Lives& life = Of(vehicle);
    life.heardAt = Now::realTime;
    return Now::realTime >= life.goneUntil && (told || vehicle.IsAvailable());
}

bool Lives::MayAct(VehicleController& vehicle) {
    // A vehicle that has returned may act before the state arrives that shows it in play.
    return Refusals::Unless(vehicle.IsAvailable() || !IsOver(vehicle), "it is out of play");
}

// ---- Its armour

void Lives::Await(VehicleController& vehicle, double time, EventOf<TakenHit> id, const TakenHit& hit) {
    if (vehicle.IsAvailable()) Of(vehicle).due.emplace(time, std::pair(id, hit));  // a wreck can't be hurt any more
}

// Any of these hits may destroy the vehicle, which drops all the others.
void Lives::TakeDue(VehicleController& vehicle) {
    auto& due = Of(vehicle).due;
    while (!due.empty() && due.begin()->first <= Now::realTime) {
        const auto [id, hit] = due.extract(due.begin()).mapped();
        Dispatcher::Send(id, hit);
    }
}

// The victim only has to lose part of this damage, because it may have a shield that this device hasn't heard of yet.
void Lives::Hurt(VehicleController& victim, int damage, int attackerId, GunShellInfo::ShellType shellType) {
    constexpr double certain = 0.75;  // of the damage
    const auto attacker = BattleController::Vehicle(attackerId);
    if (victim.IsMine() || damage <= 0 || !victim.IsAvailable() || !attacker || !attacker->IsMine()) return;
    Credit::Hurt(victim, *attacker, damage);
    if (MayBeClanmate(&victim)) return;  // the victim's device may already know that they are clanmates, and then the hit does no harm
    Lives& life = Of(victim);
    life.owed += certain * damage * Strength::LeastDamageRatio(victim);
    life.attackerId = attackerId;
    life.shellType = shellType;
}

void Lives::Mend(VehicleController& vehicle, float armor) {
    Of(vehicle).grown -= Peer::tolerance * armor;
}

void Lives::FollowArmor(VehicleController& vehicle) {
    Lives& life = Of(vehicle);
    const double lost = std::exchange(life.armor, vehicle.Armor()) - vehicle.Armor();
    if (lost > 0)
        life.owed = std::max(0.0, life.owed - lost);
    else
        life.grown -= lost;
}

// A vehicle that should have lost all its armour by now counts as destroyed, even if its owner never says so.
void Lives::DestroyDenier(VehicleController& vehicle) {
    // 1. Small differences are forgotten with time: a single hit that the owner's device refused destroys nobody.
    constexpr double forgottenWithin = 60;  // seconds
    Lives& life = Of(vehicle);
    const double forgotten = Now::realFrameTime * vehicle.MaxArmor() / forgottenWithin;
    life.owed = std::max(0.0, life.owed - forgotten);
    if (life.grown > 0) life.grown = std::max(0.0, life.grown - forgotten);
    life.deniesAllSince = life.owed + life.grown < vehicle.MaxArmor() ? INFINITY : std::min(life.deniesAllSince, Now::realTime);

    // 2. A device that hangs for a while hasn't heard of the hits yet, so that time doesn't count.
    constexpr double longestSilence = 15;  // seconds in total, in one life
    if (Now::realTime > life.heardAt + 1 && life.wasSilentFor < longestSilence) {
        life.wasSilentFor += Now::realFrameTime;
        life.deniesAllSince += Now::realFrameTime;
    }

    // 3. The hit has to reach the owner's device, and the loss of armour has to come back. Each may take as long as the slowest connection.
    // A falling helicopter loses no armour.
    constexpr double longestFall = 10;  // seconds
    const double patience = Realtime().longestWay + Realtime().LongestStateWay() + (vehicle.IsCrashing() ? longestFall : 0);
    if (vehicle.IsMine() || Now::realTime < life.deniesAllSince + patience) return;

    const int player = vehicle.data->playerId, attacker = life.attackerId;
    Refusals::Log(player, "Player {0} denies what has hit him, and counts as destroyed", player);
    if (GameData::IsGame(helicopters)) Dispatcher::Send(EventId::HelicopterKilled, HelicopterKill{player, attacker, PlaceOf(vehicle)});
    Dispatcher::Send(EventId::TankKilled, Kill{player, attacker, life.shellType});
}

void Lives::MasterChanged() {
    for (const auto& [player, vehicle] : BattleController::allVehicles)
        if (vehicle && vehicle->IsBot()) {
            Of(*vehicle).owed = 0;  // the last master may not have reported the last hit
            Credit::Begin(*vehicle);
        }
    Peer::Of(Peer::room).vehicles = {};  // the next master's bots are counted from 0
}
}
