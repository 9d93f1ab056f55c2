#include "game/peers/Place.h"

#include <algorithm>
#include <array>
#include <cmath>

#include "engine/math/Maths.h"
#include "engine/objects/Now.h"
#include "engine/physics/Physics.h"
#include "game/battle/course/SpawnPoints.h"
#include "game/foundation/events/Refusals.h"
#include "game/peers/Peer.h"
#include "game/vehicles/base/VehicleController.h"
#include "game/world/crash/CrashTriggerBase.h"

namespace Peers {
// Assumes the best modules and the strongest boost, because only its owner says which ones it has.
static float TopSpeed(VehicleController& vehicle) {
    const float most = VehicleLimits::Of(vehicle.id).speed;  // infinite without a catalogue
    return vehicle.MetresASecond(std::isfinite(most) ? most : vehicle.MaxSpeedPure());
}

Place& Place::Of(VehicleController& vehicle) {
    Place& its = Peer::Of(vehicle).place;
    if (its.fastest == 0) {
        its.place = vehicle.object.Position();
        its.fastest = TopSpeed(vehicle);
    }
    return its;
}

Vec3 PlaceOf(VehicleController& vehicle) {
    return vehicle.IsMine() ? vehicle.object.Position() : Place::Of(vehicle).place;
}

float FastestOf(VehicleController& vehicle) {
    constexpr float thrown = 10;  // metres a second
    return float(Peer::tolerance) * Place::Of(vehicle).fastest + thrown;
}

// News that the vehicle touched something may arrive before a state shows it there, because lost states aren't sent again.
constexpr float usuallyLate = 3;  // seconds

float ReachOf(VehicleController& vehicle) {
    constexpr float ownSize = 30;  // metres
    return ownSize + usuallyLate * Place::Of(vehicle).fastest;
}

// After a silence, news of what the vehicle did may arrive before its first new state, or after one that shows it further on. The next
// state can't be later than LongestStateWay, so the vehicle never moves unseen for longer.
float Place::Unseen(VehicleController& vehicle, double since) {
    const auto seconds = float(std::min(since, Realtime().LongestStateWay()));
    return vehicle.IsMine() ? 0 : seconds * Of(vehicle).fastest;
}

bool IsWithinReach(VehicleController& vehicle, Vec3 place) {
    return IsWithin(vehicle, place, ReachOf(vehicle));
}

// Recent places count, too: news of what it did there may arrive when it is already elsewhere.
bool IsWithin(VehicleController& vehicle, Vec3 place, float reach) {
    const auto isNear = [&](Vec3 one, float unseen = 0) { return Distance(one, place) <= reach + unseen; };
    const Place& its = Place::Of(vehicle);
    // Nobody has told this player where the vehicle was before they joined, so for a while any place is believed.
    if (its.toldAt == -INFINITY && !vehicle.IsMine() && Peer::SecondsHere() < Realtime().longestWay) return true;
    return isNear(PlaceOf(vehicle), Place::Unseen(vehicle, Now::realTime - its.toldAt)) ||
           std::ranges::any_of(its.past, [&](const Place::Past& then) { return isNear(then.body.Centre(), then.unseen); });
}

// After a silence, the vehicle may have moved as far as it can in that time.
void Place::Follow(VehicleController& vehicle, Vec3 told, double sentAt) {
    constexpr float ahead = 1;  // seconds of movement that it may save up
    Place& its = Of(vehicle);
    if (sentAt < its.returnedAt) return;  // it is from before the vehicle's return
    if (its.toldAt == -INFINITY) {        // the first one is believed: nothing is known from before
        its.place = told;
        its.toldAt = Now::realTime;
    }
    const float fastest = FastestOf(vehicle);
    const auto since = float(Now::realTime - std::exchange(its.toldAt, Now::realTime));
    its.saved = std::min(its.saved, ahead * fastest) + since * fastest;
    const Vec3 before = std::exchange(its.place, MoveTowards(its.place, told, its.saved));
    // If rounding made this negative, the place would move away from the reported one, and twice as far with each further
    // state of this frame.
    its.saved = std::max(its.saved - Distance(before, its.place), 0.f);
}

// A vehicle that falls off the map comes back at once, without having been destroyed, and does so twice in a row if the next point is no
// better. Peer::WithDelays allows for returns that the connection held up and that arrive together.
bool Place::Return(VehicleController& vehicle, Vec3 spawnPoint, double sentAt) {
    constexpr Allowance::Pace alive{.atOnce = 3, .perSecond = 0.1};
    Peer& peer = Peer::Of(vehicle);
    const bool isAlive = vehicle.IsAvailable() && !vehicle.IsCrashing();
    const bool may =
        Refusals::Unless(!SpawnPoints::instance || SpawnPoints::instance->IsAt(spawnPoint), "it is no spawn point") &&
        Refusals::Unless(isAlive ? peer.spawnPoints.Take(Peer::WithDelays(alive)) : peer.lives.Take(Peer::WithDelays(Peer::paceOfLives)),
                         "it returns too often");
    if (!may) return false;

    // The vehicle may have driven on while this message was under way: as far as it ever moves unseen, hence INFINITY.
    Place& its = Of(vehicle);
    its.place = spawnPoint;
    its.toldAt = Now::realTime - Realtime().LongestStateWay();
    // The owner could send any time. With one far in the future, all later states would seem too old. Unlike min, fmin also ignores a NaN.
    its.returnedAt = std::fmin(sentAt, Realtime().Time() + Realtime().LongestStateWay());
    its.past.push_front({Now::realTime, spawnPoint, {spawnPoint, spawnPoint}, Unseen(vehicle, INFINITY)});
    return true;
}

// ---- Line of fire

// Other players' vehicles are shown late, so gun and body are moved to where they must be by now.
Place::Past Place::NowOf(VehicleController& vehicle) {
    const Vec3 shown = vehicle.object.Position(), ahead = PlaceOf(vehicle) - shown;
    const auto gun = vehicle.ShotPoint();
    Box body = vehicle.GetEntireAimBounds();
    body.Hold(shown);
    const float unseen = Unseen(vehicle, Now::realTime - Of(vehicle).toldAt);
    return {Now::realTime, ahead + (gun ? gun->Position() : shown), {body.min + ahead, body.max + ahead}, unseen};
}

// A shot passes through things that it breaks, such as a fence.
static bool IsFree(Vec3 from, Vec3 to) {
    static const uint32_t scenery = Layers::Mask({"Default", "Terrain"});
    const auto hit = Physics::Line(from, to, scenery, Physics::Triggers::Ignored);
    return !hit || CrashTriggerBase::Beside(hit.Object());
}

// Whether a body can be hit from there, because its middle or a corner is visible. On a slope, a low corner may lie in the ground, so it
// must be visible from the middle, too.
static bool IsSeen(const Box& body, Vec3 from) {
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

void Place::Note(VehicleController& vehicle) {
    constexpr double interval = 0.5;  // seconds
    auto& past = Peer::Of(vehicle).place.past;
    if (!past.empty() && Now::realTime < past.front().time + interval) return;
    past.push_front(NowOf(vehicle));
    while (Now::realTime > past.back().time + Peer::gunsFlight + Realtime().longestWay + Realtime().LongestStateWay()) past.pop_back();
}

// The attacker sees the victim where it was a while ago, so the victim's past places count as well.
bool Place::HadLineOfFire(VehicleController& attacker, VehicleController& victim) {
    const Past here = NowOf(attacker);
    if (IsSeen(NowOf(victim).body, here.gun)) return true;

    // Past places without a line of fire aren't checked again. Otherwise a flood of hits through a wall would hold up the frame.
    constexpr double pause = 0.1;  // seconds
    double& closedUntil = Peer::Of(attacker).place.closedUntil[victim.data->playerId];
    if (here.time < closedUntil + pause) return false;
    const auto wasOpenFrom = [&](const Past& from) {
        return std::ranges::any_of(Peer::Of(victim).place.past, [&](const Past& to) {
            return to.time <= from.time && to.time >= from.time - Realtime().LongestStateWay() && IsSeen(to.body, from.gun);
        });
    };
    if (wasOpenFrom(here)) return true;
    for (const Past& from : Peer::Of(attacker).place.past) {
        if (from.time <= closedUntil) break;
        if (wasOpenFrom(from)) return true;
    }
    closedUntil = here.time;
    return false;
}
}
