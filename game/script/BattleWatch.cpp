#include "game/script/BattleWatch.h"

#include <algorithm>
#include <cmath>

#include "engine/physics/Physics.h"
#include "game/battle/course/BattleController.h"
#include "game/battle/course/BattleEvents.h"
#include "game/battle/course/InstantiationData.h"
#include "game/bots/brain/BotAI.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/foundation/events/EventInfo_U.h"
#include "game/foundation/tools/DT.h"
#include "game/link/catalogue/VehicleInfo.h"
#include "game/script/Autopilot.h"
#include "game/vehicles/flying/FlightController.h"
#include "game/world/map/Map.h"

namespace {
constexpr float longestPin = 15, pinRadius = 3;  // seconds, metres
constexpr float longestAstray = 1;               // seconds on its side or off the map

// For aircraft, in seconds. One that stays for a minute within three seconds' flight of one place is flying in circles.
constexpr float longestCircling = 60, secondsAcrossCircle = 3, longestExcursion = 10;
constexpr float scrapeRadius = 4;  // metres: it scrapes along ground that is nearer

constexpr float timeToMove = 20, timeToHit = 150;  // seconds in play after which a bot must have done so
constexpr float leastWay = 20;                     // metres

std::string Text(Vec3 place) {
    return Format("{0},{1},{2}", std::lround(place.x), std::lround(place.y), std::lround(place.z));
}

// True only in the frame in which it exceeds the limit.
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
    Dispatcher::Subscribe({TankJoinedBattle, TankLeftTheGame, TankRespawned, TankKilled, TankDamageApplied, TankShotMissed, MyTankShots,
                           TargetAimed, ItemTaken, BonusDestroyed, ConsumableUsed, NowImMaster},
                          this, &BattleWatch::OnEvent, /*order=*/0);  // before any events that are sent in response
}

std::ostream& BattleWatch::Line() {
    return events << Now::frame - firstFrame << ' ';
}

void BattleWatch::OnEvent(EventId id, EventInfo* info) {
    const auto* list = info->As<EventInfo_U>();
    Line() << ToString(id) << ' ' << (list ? NetValue(list->objects).ToString() : info->ToString()) << '\n';
    if (const auto hit = AppliedDamage::Of(info); hit && id == EventId::TankDamageApplied) ++records[hit->attackerId].hits;
    if (const auto kill = Kill::Of(info); kill && id == EventId::TankKilled && kill->victimId == kill->attackerId)
        ++records[kill->victimId].crashes;
}

void BattleWatch::EachFrame() {
    constexpr int framesBetweenPlaces = 60;
    const bool arePlacesDue = (Now::frame - firstFrame) % framesBetweenPlaces == 0;
    for (const auto& [id, vehicle] : BattleController::allVehicles) {
        if (!vehicle || !vehicle->IsInitialized()) continue;
        Follow(*vehicle, records[id]);
        if (!vehicle->IsAvailable() || !arePlacesDue) continue;
        Line() << "Place " << id << ' ' << Text(vehicle->object.Position()) << '\n';
        if (const auto brain = BotAI::Of(vehicle); brain && brain->Target())
            Line() << "Hunts " << id << ' ' << brain->Target()->data->playerId << '\n';
    }
    if (const auto me = BattleController::MyVehicle(); me && me->IsAvailable() && arePlacesDue) {
        const auto enemy = Autopilot::NearestEnemy();
        Line() << "Nearest " << (enemy ? Distance(enemy->object.Position(), me->object.Position()) : INFINITY) << '\n';
    }
}

void BattleWatch::Follow(VehicleController& vehicle, Record& record) {
    record.isBot = vehicle.IsBot();
    record.isFighter = record.isBot && vehicle.instantiationData->AsBot().BotBehaviour != BotBehaviours::Target;
    if (record.name.empty())
        record.name = Format("{0} ({1} {2} {3})", vehicle.data->playerName, vehicle.data->playerId,
                             record.isBot ? ToString(vehicle.instantiationData->AsBot().BotBehaviour) : "player",
                             vehicle.VehicleInfo() ? vehicle.VehicleInfo()->vehicleName : "");
    record.kills = vehicle.statistics->kills;
    record.deaths = vehicle.statistics->deaths;
    record.points = vehicle.statistics->score;

    const Vec3 place = vehicle.object.Position();
    const bool wasInPlay = std::exchange(record.isInPlay, vehicle.IsAvailable());
    if (record.isInPlay && wasInPlay) {
        record.seconds += Now::frameTime;
        record.metres += Distance(place, record.place);
    }
    record.place = place;

    if (record.isBot) Ref(&vehicle).As<FlightController>() ? CheckPilot(vehicle, record) : CheckDriver(vehicle, record);
    record.longestPinned = std::max(record.longestPinned, record.pinned);
}

// A bot that stays in one place with an enemy in its sight is fighting.
static bool IsHeld(VehicleController& bot, Vec3& anchor, float radius) {
    const bool isHeld = bot.IsAvailable() && Distance(bot.object.Position(), anchor) < radius && !bot.TargetAimed();
    if (!isHeld) anchor = bot.object.Position();
    return isHeld;
}

void BattleWatch::CheckDriver(VehicleController& bot, Record& record) {
    if (GetsTooLong(record.pinned, IsHeld(bot, record.anchor, pinRadius), longestPin))
        DT::LogError("{0} is pinned at {1}", record.name, Text(record.place));

    const bool isFlipped = bot.object.Rotation().Up().y < 0.5f;
    const bool isOffTheMap = !Physics::Ray(record.place + Vec3::Up, -Vec3::Up, INFINITY, BattleController::TerrainLayerMask());
    if (GetsTooLong(record.astray, record.isInPlay && (isFlipped || isOffTheMap), longestAstray))
        DT::LogError("{0} {1} at {2}", record.name, isFlipped ? "has flipped" : "has left the map", Text(record.place));
}

void BattleWatch::CheckPilot(VehicleController& bot, Record& record) {
    const float circleRadius = std::max(bot.TopSpeed() * secondsAcrossCircle, pinRadius);
    if (GetsTooLong(record.pinned, IsHeld(bot, record.anchor, circleRadius), longestCircling))
        DT::LogError("{0} flies in circles at {1}", record.name, Text(record.place));

    const bool isOffTheMap = Map::OutOfMapCol() && !Map::OutOfMapCol()->Bounds().Contains(record.place);
    if (GetsTooLong(record.astray, record.isInPlay && isOffTheMap, longestExcursion))
        DT::LogError("{0} has left the map at {1}", record.name, Text(record.place));

    const bool isScraping = record.isInPlay && !Physics::InSphere(record.place, scrapeRadius, BattleController::TerrainLayerMask()).empty();
    if (!std::exchange(record.isScraping, isScraping) && isScraping) ++record.scrapes;
}

int BattleWatch::HitsOfBots() const {
    int hits = 0;
    for (const auto& [id, record] : records) hits += record.isBot ? record.hits : 0;
    return hits;
}

void BattleWatch::Judge() {
    events.flush();
    int deaths = 0, crashes = 0;  // of bots
    for (const auto& [id, record] : records) {
        if (record.name.empty()) continue;
        DT::Log("watched: {0}: {1} s, {2} m, {3} hits, {4} kills, {5} deaths, {6} points, {7} crashes, {8} scrapes, held for {9} s at most",
                record.name, std::lround(record.seconds), std::lround(record.metres), record.hits, record.kills, record.deaths,
                record.points, record.crashes, record.scrapes, std::lround(record.longestPinned));
        if (record.isBot) {
            deaths += record.deaths;
            crashes += record.crashes;
        }
        if (record.isBot && record.seconds > timeToMove && record.metres < leastWay) DT::LogError("{0} hasn't moved", record.name);
        if (record.isFighter && record.seconds > timeToHit && record.hits == 0) DT::LogError("{0} hasn't hit anybody", record.name);
    }
    if (HitsOfBots() == 0) DT::LogError("No bot has hit anybody");
    if (crashes > 1 && 2 * crashes >= deaths) DT::LogError("{0} of the bots' {1} deaths were crashes", crashes, deaths);
}
