#pragma once

#include <vector>

#include "engine/math/Vec.h"
#include "engine/objects/Tracked.h"
#include "game/foundation/events/EventOf.h"
#include "game/vehicles/weapons/GunShellInfo.h"

class VehicleController;
struct TakenHit;

// What shells, missiles, grenades and mines have in common: finding the vehicles that they hit, and telling their owners.
namespace Hits {
std::vector<Ref<VehicleController>> VehiclesInSphere(Vec3 centre, float radius, unsigned layers);  // each vehicle once, sorted by player id

bool MayHurt(const Ref<VehicleController>& attacker, const Ref<VehicleController>& victim, GunShellInfo::ShellType shellType);

void SendDamage(const Ref<VehicleController>& victim, int damage, int attackerId, GunShellInfo::ShellType shellType);

// Tells all players of a hit. They count the attacker's shots, so that a modified game can't hit one enemy after another with the same
// shot. On the device of the victim's owner, it arrives as the event `id`.
void Tell(EventOf<TakenHit> id, const TakenHit& hit);
}
