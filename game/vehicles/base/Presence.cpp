#include "game/vehicles/base/Presence.h"

#include <algorithm>
#include <cmath>
#include <map>
#include <utility>

#include "engine/objects/Now.h"
#include "game/foundation/events/Refusals.h"
#include "game/vehicles/base/VehicleController.h"
#include "game/vehicles/base/Wounds.h"

namespace {
struct Known {
    double hitsUntil = 0;          // also when it is out of play
    double hidesSince = INFINITY;  // its owner says that it is out of play, and nothing has destroyed it
    double goneUntil = 0;          // unless it comes back to life
    bool wasSeen = false;          // in this life
};
std::map<int, Known> known;  // by player

Known& Of(VehicleController& vehicle) {
    return known[vehicle.data->playerId];
}
}

void Presence::Made(VehicleController& vehicle) {
    constexpr double untilSeen = 10;  // seconds
    Of(vehicle) = {.hitsUntil = Now::realTime + untilSeen};
}

void Presence::Destroyed(VehicleController& vehicle) {
    constexpr double longestFlight = 10;  // of a guided missile
    constexpr double longestAbsence = 15;
    Of(vehicle).hitsUntil = Now::realTime + longestFlight;
    Of(vehicle).goneUntil = Now::realTime + longestAbsence;
}

// Nobody returns again and again without ever being seen.
void Presence::Returned(VehicleController& vehicle) {
    constexpr double untilSeen = 4;
    Known& its = Of(vehicle);
    its.goneUntil = 0;
    if (std::exchange(its.wasSeen, false)) its.hitsUntil = std::max(its.hitsUntil, Now::realTime + untilSeen);
}

// A death comes as an event, and ends at a spawn point. Who hides without one stays in sight until that can't be on its way any more: a
// lost connection is noticed after three seconds.
bool Presence::Heed(VehicleController& vehicle, bool told) {
    constexpr double patience = 4;
    Wounds::Look(vehicle);
    Known& its = Of(vehicle);
    if (Now::realTime < its.goneUntil) return false;
    its.wasSeen = its.wasSeen || told;
    if (told || !vehicle.IsAvailable()) {
        its.hidesSince = INFINITY;
        return told;
    }
    its.hidesSince = std::min(its.hidesSince, Now::realTime);
    if (Now::realTime < its.hidesSince + patience) return true;
    its.hitsUntil = 0;
    return false;
}

bool Presence::MayStillHit(VehicleController& vehicle) {
    const double until = Of(vehicle).hitsUntil;
    return Refusals::Unless(vehicle.IsAvailable() || Now::realTime < until, "it has been out of play for {0} s", Now::realTime - until);
}

void Presence::Forget() {
    known.clear();
}
