#pragma once

#include <vector>

#include "engine/math/Vec.h"
#include "engine/objects/Tracked.h"
#include "game/foundation/events/EventInfo.h"
#include "game/foundation/events/PeerPace.h"
#include "game/vehicles/weapons/GunShellInfo.h"

class VehicleController;
struct EventInfo_IIIV;
struct EventInfo_U;

// What shells, missiles, grenades and mines have in common: finding whom they hit, and telling whoever runs that vehicle.
namespace Hits {
std::vector<Ref<VehicleController>> VehiclesInSphere(Vec3 centre, float radius, unsigned layers);  // each once, by player id

void TellOwner(const Ref<VehicleController>& vehicle, EventId id, EventInfo&& info);  // its player; for a bot the master
void SendDamage(const Ref<VehicleController>& victim, int damage, int attackerId, GunShellInfo::ShellType shellType);

// Whether the payload of a ShellHit or TankTakesDamage from another player can be true. Throws when it is of another form.
bool IsPlausible(const EventInfo_U& hit);

// Whether that player's vehicle can have hit so hard, so often and so far. What passes is counted.
bool IsWithinMeans(const EventInfo_U& hit);
bool CanHaveFired(VehicleController& attacker, GunShellInfo::ShellType shellType, int shots, PeerPace::Matter matter = PeerPace::Hit,
                  VehicleController* victim = nullptr);
void Reloaded(VehicleController& attacker);               // all guns at once, as with each new life
bool CanHaveLaunched(const EventInfo_IIIV& launch);       // whose missile or flare, and its kind: it warns and blinds whom it flies at
int MostDamage(VehicleController& attacker, int attack);  // of one shot, on whomever
}
