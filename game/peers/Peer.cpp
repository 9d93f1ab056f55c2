#include "game/peers/Peer.h"

#include "engine/net/RealtimeClient.h"
#include "game/foundation/events/Refusals.h"
#include "game/vehicles/base/VehicleController.h"

using namespace Peers;

namespace {
std::map<int, Peer> peers;      // by player
std::vector<int> unusedCounts;  // numbers of players who have left, whose counts nobody has taken over yet
double cameAt = 0;              // when the local player joined
}

Peer& Peer::Of(int player) {
    return peers[player];
}

Peer& Peer::Of(VehicleController& vehicle) {
    return peers[vehicle.data->playerId];
}

void Peer::Made(VehicleController& vehicle) {
    Lives::Made(vehicle);
    Credit::Begin(vehicle);
}

void Peer::Watch(VehicleController& vehicle) {
    Place::Note(vehicle);
    Lives::TakeDue(vehicle);
    Lives::DestroyDenier(vehicle);
}

void Peer::ReturnsToLife(VehicleController& vehicle) {
    Lives::Begin(vehicle);
    Credit::Begin(vehicle);
    Strength::Begin(vehicle);
}

void Peer::Forget() {
    peers.clear();
    unusedCounts.clear();
    cameAt = Realtime().Time();
    Refusals::Forget();
}

void Peer::Entered(int player) {
    Of(player).enteredAt = Realtime().Time();
    if (unusedCounts.empty()) return;
    Of(player).successorOf = unusedCounts.back();
    unusedCounts.pop_back();
}

void Peer::Left(int player) {
    unusedCounts.push_back(CountedAs(player));
}

Allowance::Pace Peer::WithDelays(Allowance::Pace pace) {
    return {pace.atOnce + pace.perSecond * Realtime().longestWay, pace.perSecond};
}

int Peer::CountedAs(int player) {
    const int predecessor = Of(player).successorOf;
    return predecessor ? predecessor : player;
}

double Peer::SecondsSinceEntry(int player) {
    return Realtime().Time() - Of(player).enteredAt;
}

double Peer::SecondsHere() {
    return Realtime().Time() - cameAt;
}
