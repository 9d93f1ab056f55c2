#include "game/vehicles/base/LineOfFire.h"

#include <algorithm>
#include <deque>
#include <map>

#include "engine/objects/Now.h"
#include "engine/physics/Physics.h"
#include "game/vehicles/base/Reach.h"
#include "game/vehicles/base/VehicleController.h"
#include "game/world/crash/CrashTriggerBase.h"

namespace {
struct Place {
    double time = 0;
    Vec3 gun;
    Box body;
};
std::map<int, std::deque<Place>> places;  // by player, the newest first

// Where no line was open, none will have been. Who claims one hit after the other through a wall would else take the others' time.
struct Closed {
    double from = 0, until = -INFINITY;  // the attacker's places of that time
    double lookedAt = -INFINITY;         // at where both are
};
std::map<std::pair<int, int>, Closed> closed;  // by attacker and victim

// Others' vehicles have come further than they are shown.
Place PlaceNow(VehicleController& vehicle) {
    const Vec3 shown = vehicle.object.Position(), ahead = PlaceOf(vehicle) - shown;
    const auto gun = vehicle.ShotPoint();
    Box body = vehicle.GetEntireAimBounds();
    body.Hold(shown);
    return {Now::realTime, ahead + (gun ? gun->Position() : shown), {body.min + ahead, body.max + ahead}};
}

// A shot goes through what it breaks.
bool IsFree(Vec3 from, Vec3 to) {
    static const uint32_t scenery = Layers::Mask({"Default", "Terrain"});
    const auto hit = Physics::Line(from, to, scenery, Physics::Triggers::Ignored);
    return !hit || CrashTriggerBase::Beside(hit.Object());
}

// Who shows only a corner can be hit there, also one below a bridge's deck. On a slope the lowest may lie in the ground.
bool IsSeen(const Box& body, Vec3 from) {
    constexpr float aboveTheGround = 0.1f;  // as low as a gun aims
    const Vec3 centre = body.Centre();
    if (IsFree(centre, from)) return true;
    for (const float y : {body.max.y, centre.y, body.min.y + aboveTheGround})
        for (const float x : {body.min.x, body.max.x})
            for (const float z : {body.min.z, body.max.z}) {
                const Vec3 corner{x, y, z};
                if (IsFree(corner, from) && (y >= centre.y || IsFree(centre, corner))) return true;
            }
    return false;
}
}

void LineOfFire::Note(VehicleController& vehicle) {
    constexpr double interval = 0.5, kept = 15;  // seconds
    auto& its = places[vehicle.data->playerId];
    if (!its.empty() && Now::realTime < its.front().time + interval) return;
    its.push_front(PlaceNow(vehicle));
    while (Now::realTime > its.back().time + kept) its.pop_back();
}

// The attacker has seen the other where he was a little before.
bool LineOfFire::WasOpen(VehicleController& attacker, VehicleController& victim, double since) {
    constexpr double lag = 2;
    Closed& known = closed[{attacker.data->playerId, victim.data->playerId}];
    if (known.lookedAt < Now::realTime && IsSeen(PlaceNow(victim).body, PlaceNow(attacker).gun)) return true;
    known.lookedAt = Now::realTime;

    const auto& hisPlaces = places[attacker.data->playerId];
    for (const Place& his : hisPlaces) {
        if (his.time < since || (his.time >= known.from && his.time <= known.until)) continue;
        for (const Place& its : places[victim.data->playerId])
            if (its.time <= his.time && its.time >= his.time - lag && IsSeen(its.body, his.gun)) return true;
    }
    known.from = since <= known.until ? std::min(known.from, since) : since;
    if (!hisPlaces.empty()) known.until = hisPlaces.front().time;
    return false;
}

void LineOfFire::Forget() {
    places.clear();
    closed.clear();
}
