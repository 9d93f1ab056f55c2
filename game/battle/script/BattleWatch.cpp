#include "game/battle/script/BattleWatch.h"

#include <algorithm>
#include <cmath>

#include "engine/physics/Physics.h"
#include "game/battle/course/BattleController.h"
#include "game/battle/course/InstantiationData.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/foundation/events/EventInfo_U.h"
#include "game/foundation/tools/DT.h"
#include "game/vehicles/base/VehicleController.h"

namespace {
constexpr float longestPin = 15, pinRadius = 3;  // seconds, metres
constexpr float longestAstray = 1;
constexpr float timeToMove = 20, timeToHit = 150;  // seconds in play after which a bot must have done so
constexpr float leastWay = 20;                     // metres

std::string Text(Vec3 place) {
    return Format("{0},{1},{2}", std::lround(place.x), std::lround(place.y), std::lround(place.z));
}

// True in the one frame in which it has lasted too long.
bool GetsTooLong(float& seconds, bool goesOn, float limit) {
    const float before = std::exchange(seconds, goesOn ? seconds + Now::frameTime : 0);
    return before <= limit && seconds > limit;
}
}

void BattleWatch::Begin(const std::filesystem::path& file) {
    Instance = this;
    start = Now::time;
    firstFrame = Now::frame;
    events.open(file);
    if (!events) DT::LogError("{0} can't be written", file.string());
    using enum EventId;
    for (EventId id : {TankJoinedBattle, TankLeftTheGame, TankRespawned, TankKilled, TankDamageApplied, TankShotMissed, TargetAimed,
                       ItemTaken, BonusDestroyed, ConsumableUsed, NowImMaster})
        Dispatcher::Subscribe(id, {this, &BattleWatch::OnEvent}, 0);
}

std::ostream& BattleWatch::Line() {
    return events << Now::frame - firstFrame << ' ';
}

void BattleWatch::OnEvent(EventId id, EventInfo* info) {
    const auto* list = info->As<EventInfo_U>();
    Line() << ToString(id) << ' ' << (list ? NetValue(list->objects).ToString() : info->ToString()) << '\n';
    if (list && id == EventId::TankDamageApplied) ++records[(*list)[2].As<int>()].hits;  // the attacker
}

void BattleWatch::EachFrame() {
    constexpr int framesBetweenPlaces = 60;
    for (const auto& [id, vehicle] : BattleController::allVehicles) {
        if (!vehicle || !vehicle->IsInitialized()) continue;
        Follow(*vehicle, records[id]);
        if (vehicle->IsAvailable() && (Now::frame - firstFrame) % framesBetweenPlaces == 0)
            Line() << "Place " << id << ' ' << Text(vehicle->object.Position()) << '\n';
    }
}

void BattleWatch::Follow(VehicleController& vehicle, Record& record) {
    // 1. Who it is.
    record.isBot = vehicle.IsBot();
    if (record.name.empty())
        record.name = Format("{0} ({1} {2})", vehicle.data->playerName, vehicle.data->playerId,
                             record.isBot ? ToString(vehicle.instantiationData->AsBot().BotBehaviour) : "player");
    record.kills = vehicle.statistics->kills;
    record.deaths = vehicle.statistics->deaths;

    // 2. Its way.
    const Vec3 place = vehicle.object.Position();
    const bool wasInPlay = std::exchange(record.isInPlay, vehicle.IsAvailable());
    if (record.isInPlay && wasInPlay) {
        record.seconds += Now::frameTime;
        record.metres += Distance(place, record.place);
    }
    record.place = place;
    if (!record.isBot) return;

    // 3. What must not happen to it. Who stands and has an enemy in his sight is fighting.
    const bool isHeld = record.isInPlay && Distance(place, record.anchor) < pinRadius && !vehicle.TargetAimed();
    if (!isHeld) record.anchor = place;
    if (GetsTooLong(record.pinned, isHeld, longestPin)) DT::LogError("{0} is pinned at {1}", record.name, Text(place));
    record.longestPinned = std::max(record.longestPinned, record.pinned);

    const bool isFlipped = vehicle.object.Rotation().Up().y < 0.5f;
    const bool isOffTheMap = !Physics::Ray(place + Vec3::Up, -Vec3::Up, INFINITY, BattleController::TerrainLayerMask());
    if (GetsTooLong(record.astray, record.isInPlay && (isFlipped || isOffTheMap), longestAstray))
        DT::LogError("{0} {1} at {2}", record.name, isFlipped ? "has flipped" : "has left the map", Text(place));
}

int BattleWatch::HitsOfBots() const {
    int hits = 0;
    for (const auto& [id, record] : records) hits += record.isBot ? record.hits : 0;
    return hits;
}

void BattleWatch::Judge() {
    events.flush();
    for (const auto& [id, record] : records) {
        if (record.name.empty()) continue;
        DT::Log("watched: {0}: {1} s, {2} m, {3} hits, {4} kills, {5} deaths, held for {6} s at most", record.name,
                std::lround(record.seconds), std::lround(record.metres), record.hits, record.kills, record.deaths,
                std::lround(record.longestPinned));
        if (record.isBot && record.seconds > timeToMove && record.metres < leastWay) DT::LogError("{0} hasn't moved", record.name);
        if (record.isBot && record.seconds > timeToHit && record.hits == 0) DT::LogError("{0} hasn't hit anybody", record.name);
    }
    if (HitsOfBots() == 0) DT::LogError("No bot has hit anybody");
}
