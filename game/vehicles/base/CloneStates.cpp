#include "game/vehicles/base/CloneStates.h"

#include <algorithm>
#include <cmath>

#include "engine/math/Maths.h"
#include "game/peers/Peer.h"
#include "game/vehicles/base/VehicleController.h"

void CloneStates::Begin() {
    correctPosition = vehicle.object.Position();
    correctRotation = vehicle.object.Rotation();
    spin.Begin(correctRotation);
}

void CloneStates::StoreState(const State& state) {
    vehicle.MarkActivity();
    constexpr size_t mostStates = 20;
    const bool isPossible = VehicleController::IsPossible(state.pos, state.rot) && VehicleController::IsPossible(state.vel);
    if (!isPossible || !std::isfinite(state.tRot) || !std::isfinite(state.steering)) return;

    // States may arrive out of order. One that is older than all others is from before a respawn, or no longer needed.
    const auto older = std::ranges::find_if(states, [&](auto& one) { return one.timestamp <= state.timestamp; });
    if (older == states.end() && !states.empty()) return;
    if (older == states.begin()) shownDelay.Heard(state.timestamp);
    states.insert(older, state);
    if (states.size() > mostStates) states.pop_back();

    const State& newest = states.front();
    correctPosition = newest.pos;
    correctRotation = newest.rot;
    correctVelocity = newest.vel;
    correctTurretAngle = newest.tRot;
    Peers::Place::Follow(vehicle, newest.pos, newest.timestamp);
}

bool CloneStates::IsRespawned() const {
    return !states.empty() && states.front().isAvailable && !vehicle.IsAvailable();
}

void CloneStates::ForgetBufferedStates() {
    if (!states.empty()) states.resize(1);
}

// Interpolates between the two states around the moment to show. If they are too far apart, the vehicle has respawned, but its death isn't
// known here yet. It then waits at the older state, so that nobody sees or touches it on its way to the spawn point.
CloneStates::State CloneStates::StateToShow() {
    const double moment = ShownMoment();
    size_t older = 0;
    while (older + 1 < states.size() && states[older].timestamp > moment) ++older;
    if (older == 0) return states.at(0);
    const State &from = states[older], &to = states[older - 1];
    const double span = to.timestamp - from.timestamp;
    const bool leapt = Distance(from.pos, to.pos) > Peers::FastestOf(vehicle) * float(span);
    const float share = span > 0.0001 && !leapt ? Clamp01(float((moment - from.timestamp) / span)) : 0;

    State between = from;
    between.pos = Lerp(from.pos, to.pos, share);
    between.rot = Slerp(from.rot, to.rot, share);
    between.vel = Lerp(from.vel, to.vel, share);
    between.tRot = LerpAngle(from.tRot, to.tRot, share);
    between.steering = Lerp(from.steering, to.steering, share);
    return between;
}

// States from before the vehicle's death may still arrive, and mustn't bring it back.
void CloneStates::LockAvailability(double seconds) {
    availabilityLockedUntil = std::max(availabilityLockedUntil, Now::realTime + seconds);
}

bool CloneStates::IsLockedAvailability() const {
    return Now::realTime < availabilityLockedUntil;
}
