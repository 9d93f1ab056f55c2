#pragma once

#include "engine/math/Vec.h"
#include "engine/objects/Tracked.h"
#include "game/foundation/events/PeerPace.h"
#include "game/vehicles/weapons/GunShellInfo.h"

class VehicleController;
struct ConsumableInfo;

// What other players' mines and super weapons can still do. Only an item that was used here, too, hurts anybody: each vehicle as often as
// it can hit it, and no harder than the catalogue says.
namespace ItemUses {
// Whether he can have used it again by now: three at once, then one for each of its reload times. What passes is counted.
bool IsReloaded(int ownerId, const ConsumableInfo& item, PeerPace::Matter matter, double share = 1);

void Note(int ownerId, int consumableId, Vec3 place);
bool MayHit(VehicleController& owner, VehicleController& victim, GunShellInfo::ShellType shellType, int damage, int hits);
bool IsItems(GunShellInfo::ShellType shellType);  // no gun fires it
void Forget();                                    // with the room
}
