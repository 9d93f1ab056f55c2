#include "game/bots/population/PracticeTanks.h"

#include <cmath>

#include "engine/data/SceneClass.h"
#include "engine/math/Maths.h"
#include "game/battle/connection/MatchMaker.h"
#include "game/battle/course/BattleController.h"
#include "game/battle/course/SpawnPoints.h"
#include "game/bots/ground/TankBotControllerDV.h"
#include "game/bots/population/BotDispatcher.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/foundation/options/GameData.h"
#include "game/foundation/tools/MiscTools.h"
#include "game/hangar/armory/VehicleInfo.h"

SCENE_CLASS(PracticeTanks, Component, count)

void PracticeTanks::WhenWoken() {
    Dispatcher::Subscribe(EventId::MainTankAppeared, {this, &PracticeTanks::OnMainTankAppeared});
}

void PracticeTanks::OnMainTankAppeared() {
    if (Realtime().OfflineMode())
        for (int i = 0; i < count; ++i) AddTank();
}

// Like all bots, it comes by an event that brings the whole vehicle.
void PracticeTanks::AddTank() {
    using Parameter = VehicleInfo::VehicleParameter;
    const int viewId = Realtime().AllocateSceneViewId();
    if (viewId == 0 || GameData::vehicleInfos.empty()) return;
    const size_t model = drivers.size() % GameData::vehicleInfos.size();
    const VehicleInfo& info = *(GameData::vehicleInfos.begin() + static_cast<long>(model))->second;
    const auto value = [&](Parameter parameter) {
        const auto found = info.baseParams.find(parameter);
        return found == info.baseParams.end() ? 0 : found->second;
    };

    TankData data;
    data.playerId = BotDispatcher::firstBotId + viewId;
    data.profileId = -data.playerId;
    data.playerName = info.vehicleName;
    data.playerLevel = 1;
    data.country = GameData::UNKNOWN_FLAG_NAME;
    data.maxArmor = data.armor = static_cast<int>(value(Parameter::Armor));
    data.attack = static_cast<int>(value(Parameter::Damage));
    data.speed = value(Parameter::Speed);
    data.rof = value(Parameter::RoF);
    data.teamId = Matchmaking::MatchMaker::GetTeamForNewPlayer(data);

    const auto point = SpawnPoints::instance->GetRandomPoint(data.teamId);
    if (!point) return;
    constexpr double forEver = 100000;
    drivers[data.playerId].side = MiscTools::Try(0.5f) ? 1 : -1;
    const NetValue::Array made = {
        info.TemplateNameBot(), data, static_cast<int>(BotBehaviours::Fighter), Realtime().Time() + forEver, info.id, point->Position(),
        point->Rotation()};
    Realtime().RaiseEvent(static_cast<uint8_t>(BattleController::BattleEvent::BotSpawn),
                          NetValue::Table{{"botPhotonId", viewId}, {"data", made}}, {Receivers::All, {}, Caching::AddForRoom});
}

void PracticeTanks::EachFrame() {
    for (auto& [id, driver] : drivers)
        if (const auto tank = BattleController::Vehicle(id).As<TankBotControllerDV>(); tank && tank->IsInitialized() && tank->IsMine())
            Drive(tank, driver);
}

void PracticeTanks::Drive(const Ref<TankBotControllerDV>& tank, Driver& driver) {
    // 1. Destroyed: back after the same time as players.
    tank->throttle = tank->steering = tank->turretTurn = 0;
    tank->fire = false;
    driver.destroyed = tank->IsAvailable() ? 0 : driver.destroyed + Now::frameTime;
    if (driver.destroyed > static_cast<float>(GameData::respawnTime)) tank->MakeRespawn(true);
    if (!tank->IsAvailable()) return;

    // 2. The nearest enemy.
    Ref<VehicleController> enemy;
    const Vec3 here = tank->object.Position();
    for (const auto& [id, other] : BattleController::allVehicles)
        if (other && other != tank && other->IsAvailable() && !VehicleController::AreFriends(tank, other) &&
            (!enemy || Distance(here, other->object.Position()) < Distance(here, enemy->object.Position())))
            enemy = other;
    if (!enemy) return;
    Aim(tank, driver, enemy->TargetPoint());

    // 3. At him from afar, round him when near. A tank that doesn't get on backs off and tries the other side.
    constexpr float near = 35, stuckSpeed = 1, patience = 1.5f, backingTime = 1.5f, sharpness = 2;
    const Vec3 way = tank->object.World().PointInside(enemy->object.Position());
    float angle = std::atan2(way.x, way.z);
    if (way.Length() < near) angle += driver.side * static_cast<float>(M_PI_2);
    driver.stuck = std::abs(tank->CurrentSpeed()) < stuckSpeed ? driver.stuck + Now::frameTime : 0;
    if (driver.stuck > patience) {
        driver = {.backing = backingTime, .side = -driver.side};
    }
    driver.backing -= Now::frameTime;
    const bool isBacking = driver.backing > 0;
    tank->throttle = isBacking ? -1.f : 1.f;
    tank->steering = isBacking ? driver.side : Clamp(std::remainder(angle, static_cast<float>(2 * M_PI)) * sharpness, -1, 1);
}

void PracticeTanks::Aim(const Ref<TankBotControllerDV>& tank, Driver& driver, Vec3 at) {
    constexpr float sharpness = 4, aimingTime = 1;
    const auto turret = tank->Turret();
    if (!turret) return;
    const Vec3 way = turret->World().PointInside(at);
    tank->turretTurn = Clamp(std::atan2(way.x, way.z) * sharpness, -1, 1);
    driver.aimed = tank->TargetAimed() ? driver.aimed + Now::frameTime : 0;
    tank->fire = driver.aimed > aimingTime;
}
