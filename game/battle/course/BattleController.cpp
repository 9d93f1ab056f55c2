#include "game/battle/course/BattleController.h"

#include "engine/content/ContentError.h"
#include "engine/data/SceneClass.h"
#include "engine/host/Host.h"
#include "engine/physics/Physics.h"
#include "engine/rooms/NetworkView.h"
#include "engine/sound/AudioClip.h"
#include "game/battle/bonuses/GoldRush.h"
#include "game/battle/connection/BattleConnectManager.h"
#include "game/battle/connection/GameManager.h"
#include "game/battle/connection/RoomProperties.h"
#include "game/battle/course/GameDataBattle.h"
#include "game/battle/course/PlayerIds.h"
#include "game/battle/report/KillLog.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/foundation/tools/DT.h"
#include "game/foundation/tools/MiscTools.h"
#include "game/link/bundles/ContentBundleManager.h"
#include "game/link/catalogue/GameDataCatalogues.h"
#include "game/link/catalogue/VehicleInfo.h"
#include "game/link/profile/ProfileOperations.h"
#include "game/options/Edition.h"
#include "game/options/GameDataEditions.h"
#include "game/sound/MusicBox.h"
#include "game/vehicles/base/VehicleController.h"
#include "game/vehicles/base/VehicleLayers.h"
#include "game/vehicles/consumables/EventInfo_IE.h"
#include "game/vehicles/shells/ShellPoolManager.h"
#include "game/world/map/Map.h"

using Disconnect::BattleConnectManager;

SCENE_CLASS(BattleController, Component, bonusGetSound, map)

std::map<int, Ref<VehicleController>> BattleController::allVehicles;
std::map<int, Shared<TankData>> BattleController::vehicleData;
std::map<int, Shared<PlayerStat>> BattleController::gameStat;
std::map<int, int> BattleController::battleInventory;
std::queue<BattleController::AfterRespawnBonus> BattleController::afterRespawnBonuses;

void BattleController::WhenWoken() {
    // 1. A scene has one controller; any other stays idle.
    if (Instance) return Enabled(false);
    Instance = this;
    netView = object.Get<NetworkView>();
    if (!netView) {
        DT::LogError(&object, "The battle controller has no network view and is disabled");
        Enabled(false);
    } else {
        netView->Answer("VehicleSpawn", this, &BattleController::VehicleSpawn);
    }
    BattleConnectManager::AddNetMessageTarget(&object);  // it hears what the room server reports

    // 2. A new battle. With --seed the random numbers start again, so that they don't depend on how many the hangar has used.
    // The seeds of a run's battles are far apart, so that runs with neighbouring seeds have no battle in common.
    static unsigned battles = 0;
    if (const auto seed = Host::Options().seed) MiscTools::Random().seed(*seed + 1000 * battles++);
    BattleMode = GameData::Mode();
    battleDuration = ProfileInfo::IsBattleTutorial() ? INFINITY : GameData::BattleDuration;
    currentProlongPrice = GameManager::PROLONG_START_PRICE;
    lastOffender = 0;
    afterRespawnBonuses = {};
    VehicleEffect::Init();  // counts their ids from 1 again
    GameData::IsGoldRushEnabled ? GoldRush::ActivateForBattle() : GoldRush::Disactivate();
    KillLog::Begin(*this);

    // 3. Layers.
    terrainMask = Layers::Mask({"Terrain"});
    hitMask = Layers::Mask({"Default", "Terrain", "Player", "Enemy", "Friend", "CritZone"}) | VehicleLayers::BotsCommonMask();
    parallelWorldLayer = Layers::Named("ParallelWorld");
    playerLayer = Layers::Named("Player");
    enemyLayer = Layers::Named("Enemy");

    // 4. Subscriptions: early where others rely on what this class has done, late where it relies on them.
    constexpr int veryEarly = 1, early = Dispatcher::EARLY_PRIORITY, late = Dispatcher::LATE_PRIORITY;
    Dispatcher::Subscribe(EventId::BeforeReconnecting, this, &BattleController::BeforeReconnecting);
    Dispatcher::Subscribe(EventId::NetJoinedRoom, this, &BattleController::OnJoinedRoom);
    Dispatcher::Subscribe(EventId::TroubleDisconnect, this, &BattleController::OnTroubleDisconnect, late);  // the rank is set first
    Dispatcher::Subscribe(EventId::TankJoinedBattle, this, &BattleController::OnTankConnected);
    Dispatcher::Subscribe(EventId::TankLeftTheGame, this, &BattleController::OnTankLeftTheGame, early);
    Dispatcher::Subscribe(EventId::ShellEffect, this, &BattleController::OnShellEffect);
    Dispatcher::Subscribe(EventId::TankKilled, this, &BattleController::OnVehicleKilled, veryEarly);
    Dispatcher::Subscribe(EventId::HelicopterKilled, this, &BattleController::OnHelicopterKilled);
    Dispatcher::Subscribe(EventId::TankRespawned, this, &BattleController::OnVehicleRespawned, veryEarly);
    Dispatcher::Subscribe(EventId::TankEffectRequest, this, &BattleController::OnVehicleEffectRequest);
    Dispatcher::Subscribe(EventId::TankEffectApply, this, &BattleController::OnVehicleEffectApplied);
    Dispatcher::Subscribe(EventId::TankEffectCancelled, this, &BattleController::OnVehicleEffectCancelled);
    Dispatcher::Subscribe(EventId::MainTankAppeared, this, &BattleController::OnMainTankAppeared);
    Dispatcher::Subscribe(EventId::ItemTaken, this, &BattleController::OnItemTaken, early);
}

void BattleController::OnJoinedRoom() {
    myPlayerId = -1;
    const double created = RoomProperties::Here().Created();
    if (std::exchange(roomCreated, created) != created) lastOffender = 0;  // in another room this number is somebody else's
}

// The templates of every vehicle that players and bots may drive.
Task<> BattleController::LoadAllVehicles() {
    std::vector<std::string> names;
    if (ProfileInfo::IsBattleTutorial())
        names = {GameManager::vehicleTemplateName, GameData::vehicleInfos.at(GameData::TUTORIAL_BOT_VEHICLE_ID)->TemplateNameBot()};
    else
        for (const auto& [id, info] : GameData::vehicleInfos) {
            if (info->isComingSoon) continue;
            names.push_back(info->TemplateNameBattle());
            if (Edition::Current().battle.bots != HasBots::Never) names.push_back(info->TemplateNameBot());
        }
    std::vector<Task<Ref<SceneObject>>> loads;  // in parallel, because each takes at least a frame
    for (const std::string& name : names)
        loads.push_back(ContentBundles::ContentBundleManager::LoadTemplateAsync(HelpTools::GameBundle("vehicles"), name));
    for (size_t i = 0; i < names.size(); ++i) {
        auto made = co_await loads[i];
        if (!Alive()) co_return;
        if (made && made->Get<VehicleController>()) m_vehicles[names[i]] = made;
    }
    if (!m_vehicles.contains(GameManager::vehicleTemplateName))
        throw ContentError("the vehicle '" + GameManager::vehicleTemplateName + "' can't be loaded");
    IsReady = true;
}

// After rejoining the room, all vehicles are recreated. Clock and prices go on.
void BattleController::BeforeReconnecting() {
    allVehicles.clear();
    vehicleData.clear();
    gameStat.clear();
    StopRoutines();
    CancelCalls();
    playerInBattle = false;
    myVehicle = nullptr;
}

void BattleController::WhenDestroyed() {
    if (Instance != this) return;
    DT::Log("The battle controller goes, and with it all that it knew of the battle");
    BeforeReconnecting();
    battleInventory.clear();
    myPlayerId = -1;
    MusicBox::Stop();
    GoldRush::Disactivate();
    ShellPoolManager::ClearAllPools();
    BattleConnectManager::ClearNetMessageTargets();
}

// ---- Who is in the battle

Ref<VehicleController> BattleController::Vehicle(int playerId) {
    const auto found = allVehicles.find(playerId);
    return found == allVehicles.end() ? Ref<VehicleController>() : found->second;
}

std::vector<int> BattleController::GetVehiclesIdList(VehiclesSet set) {
    const bool onlyMyTeam = set == VehiclesSet::AllInDeathMatchOrYourTeamExcludeBots && Instance && Instance->IsTeamMode();
    std::vector<int> ids;
    for (const auto& [id, data] : vehicleData)
        if (!PlayerIds::IsBotId(id) && (!onlyMyTeam || data->teamId == myPlayerTeamId)) ids.push_back(id);
    return ids;
}

void BattleController::ForgetPlayerData(int playerId) {
    allVehicles.erase(playerId);
    vehicleData.erase(playerId);
    gameStat.erase(playerId);
}

// ---- Layers and the scene's parts

int BattleController::CommonVehicleMask() {
    static const int mask = Layers::Mask({"Player", "Enemy", "Friend"}) | VehicleLayers::BotsCommonMask();
    return mask;
}

bool BattleController::CheckHit(int mask, const Physics::Hit& hit) {
    static const int critZone = Layers::Named("CritZone");
    const bool isWeakSpot = hit.collider->object.layer == critZone;
    return !isWeakSpot || mask & Layers::Bit(hit.Object()->layer);  // Object() is the vehicle that has this spot
}

Shared<AudioClip> BattleController::BonusGetSound() {
    return Instance ? Instance->bonusGetSound : Shared<AudioClip>();
}
