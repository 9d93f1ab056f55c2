#include "game/vehicles/base/Reach.h"

#include <map>
#include <optional>

#include "engine/math/Maths.h"
#include "engine/objects/Now.h"
#include "game/battle/course/SpawnPoints.h"
#include "game/foundation/events/PeerPace.h"
#include "game/foundation/options/Game.h"
#include "game/foundation/options/GameData.h"
#include "game/vehicles/base/VehicleController.h"

namespace {
struct Track {
    Vec3 place;
    std::optional<Vec3> spawnPoint;  // where it comes back to life; states from before may still arrive
    float fastest = 0;               // metres a second
    float spare = 0;                 // metres that it hasn't moved, though it could
    double toldAt = 0;
    bool isSeen = false;
};
std::map<int, Track> tracks;  // by player
double watchingSince = 0;

// With its best modules and the strongest boost, since what it has now is its owner's word, too.
float TopSpeed(VehicleController& vehicle) {
    const float unit = GameData::IsGame(Game::Nortage) ? 3.6f : 1;  // its cars count in kilometres an hour
    const float most = VehicleLimits::Of(vehicle.id).speed;
    return (std::isfinite(most) ? most : vehicle.MaxSpeedPure()) / vehicle.SpeedRatio() / unit;
}

// Who was in the battle before this player has driven on from where he began.
bool MayHaveBeenHere(VehicleController& vehicle) {
    constexpr double arrival = 30;  // seconds in which those vehicles are made
    return Now::realTime < watchingSince + arrival && (vehicle.IsBot() || vehicle.data->playerId < Realtime().LocalPlayerNumber());
}

Track& TrackOf(VehicleController& vehicle) {
    const auto known = tracks.find(vehicle.data->playerId);
    if (known != tracks.end()) return known->second;
    return tracks[vehicle.data->playerId] = {.place = vehicle.object.Position(), .fastest = TopSpeed(vehicle), .toldAt = Now::realTime};
}
}

Vec3 PlaceOf(VehicleController& vehicle) {
    return vehicle.IsMine() ? vehicle.object.Position() : TrackOf(vehicle).place;
}

float FastestOf(VehicleController& vehicle) {
    constexpr float tolerance = 4 / 3.f, thrown = 10;
    const auto known = tracks.find(vehicle.data->playerId);
    return tolerance * (known == tracks.end() ? TopSpeed(vehicle) : known->second.fastest) + thrown;
}

float ReachOf(VehicleController& vehicle) {
    constexpr float reach = 30, lag = 3;  // metres, seconds
    return reach + lag * TrackOf(vehicle).fastest;
}

// Who has just come back may touch something before his first state from there arrives.
bool IsWithinReach(VehicleController& vehicle, Vec3 place) {
    const float reach = ReachOf(vehicle);
    const auto& spawnPoint = TrackOf(vehicle).spawnPoint;
    return Distance(PlaceOf(vehicle), place) <= reach || (spawnPoint && Distance(*spawnPoint, place) <= reach);
}

// It may also be thrown about, and fall. After a silence of its line it has come as far as it can in that time.
void Reach::Follow(VehicleController& vehicle, Vec3 told) {
    constexpr float ahead = 1;  // seconds
    PeerPace::Heard(vehicle.data->playerId);
    Track& its = TrackOf(vehicle);
    if (!std::exchange(its.isSeen, true) && MayHaveBeenHere(vehicle)) its.place = told;
    if (its.spawnPoint && Distance(told, *its.spawnPoint) < Distance(told, its.place))
        its.place = *std::exchange(its.spawnPoint, std::nullopt);

    const float fastest = FastestOf(vehicle);
    const auto since = static_cast<float>(Now::realTime - std::exchange(its.toldAt, Now::realTime));
    its.spare = std::min(its.spare, ahead * fastest) + since * fastest;
    const Vec3 before = std::exchange(its.place, MoveTowards(its.place, told, its.spare));
    its.spare -= Distance(before, its.place);
}

// Who falls off the map comes back at once, without having been destroyed.
bool Reach::MayReturnAt(VehicleController& vehicle, Vec3 spawnPoint) {
    constexpr Allowance::Pace ever{.atOnce = 3, .perSecond = 0.5}, alive{.atOnce = 3, .perSecond = 0.1};
    const int player = vehicle.data->playerId;
    if (SpawnPoints::instance && !SpawnPoints::instance->IsAt(spawnPoint)) return false;
    if (!PeerPace::Allows(player, PeerPace::Call, 0, ever)) return false;
    if (vehicle.IsAvailable() && !PeerPace::Allows(player, PeerPace::Call, 1, alive)) return false;
    TrackOf(vehicle).spawnPoint = spawnPoint;
    return true;
}

void Reach::Forget() {
    tracks.clear();
    watchingSince = Now::realTime;
}
