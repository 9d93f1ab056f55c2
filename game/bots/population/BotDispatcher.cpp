#include "game/bots/population/BotDispatcher.h"

#include <cmath>

#include "engine/data/SceneClass.h"
#include "engine/physics/Physics.h"
#include "game/battle/connection/BattleConnectManager.h"
#include "game/battle/connection/GameDataBots.h"
#include "game/battle/connection/GameManager.h"
#include "game/battle/course/BattleController.h"
#include "game/battle/course/BattleEvents.h"
#include "game/battle/course/GameDataBattle.h"
#include "game/battle/course/SpawnPoints.h"
#include "game/bots/brain/BotAI.h"
#include "game/bots/brain/BotSettings.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/foundation/tools/DT.h"
#include "game/link/catalogue/GameDataCatalogues.h"
#include "game/link/profile/GameDataModes.h"
#include "game/link/profile/ProfileOperations.h"
#include "game/link/texts/Localizer.h"
#include "game/options/Edition.h"
#include "game/options/GameData.h"
#include "game/vehicles/base/VehicleController.h"

SCENE_CLASS(BotDispatcher, Component)

void BotDispatcher::WhenWoken() {
    if (Edition::Current().battle.bots == HasBots::InTutorial && !ProfileInfo::IsBattleTutorial()) return object.Destroy();
    Instance = this;
    for (const auto& info : GameData::vehiclesSortedByPosition)
        if (!info->isComingSoon && !info->isHidden) vehicleInfos[info->vehicleGroup].push_back(info);
}

void BotDispatcher::BeforeFirstFrame() {
    Subscribes();
    settingsLoading = BotSettings::AssetLoading();
}

void BotDispatcher::Subscribes() {
    using enum EventId;
    Dispatcher::Subscribe(MainTankAppeared, this, &BotDispatcher::OnMainTankAppeared);
    Dispatcher::Subscribe(AfterLocalizationLoad, this, &BotDispatcher::AfterLocalizationLoaded);
    Dispatcher::Subscribe(TankKilled, this, &BotDispatcher::OnBotKilled);
    // Late, after BattleConnectManager has released the place kept for a returning player. Otherwise the player would count twice.
    Dispatcher::Subscribe(TankJoinedBattle, this, &BotDispatcher::OnNewVehConnected, Dispatcher::LATE_PRIORITY);
    Dispatcher::Subscribe(TankLeftTheGame, this, &BotDispatcher::OnVehLeftTheGame);
    Dispatcher::Subscribe(RoomBusyListTrimmed, this, &BotDispatcher::OnRoomBusyListTrimmed);
    Dispatcher::Subscribe(NowImMaster, this, &BotDispatcher::OnIamMaster);
    Dispatcher::Subscribe(BeforeReconnecting, this, &BotDispatcher::OnReconnect);
    Dispatcher::Subscribe(NewPlayerConnected, this, &BotDispatcher::OnNewPlayerConnected);
}

// ---- The master's work begins

bool BotDispatcher::IsInCharge() const {
    return Alive() && Realtime().CurrentRoom() && Disconnect::BattleConnectManager::IsMasterClient();
}

namespace {
// A master who adds no bots to a battle that should have some is stuck, or has created the room only to keep others from playing. After a
// while the player looks for another room.
Routine WatchMaster() {
    const double patience = 20 + GameData::maxBotCount * GameData::maxBotEngageDelay;  // they come one by one
    for (double lastFineAt = Now::time;;) {
        co_await Seconds(1);
        const auto& connection = Disconnect::BattleConnectManager::Instance;
        if (!Realtime().CurrentRoom() || !connection || !connection->InBattle()) co_return;
        const auto bots = std::ranges::count_if(BattleController::allVehicles, [](auto& one) { return BotDispatcher::IsBotId(one.first); });
        const auto players = std::ssize(Realtime().CurrentRoom()->players);
        const bool letsThemIn = 3 * bots >= GameData::maxBotCount;  // a third of them is proof enough
        const bool hasNoPlaceForAll = players + GameData::maxBotCount > GameData::maxPlayers;
        const bool isFine = Realtime().IsMaster() || letsThemIn || hasNoPlaceForAll;
        if (isFine) lastFineAt = Now::time;
        if (Now::time > lastFineAt + patience) co_return void(GameManager::LookForAnotherBattle("the master lets no bots fight here"));
    }
}
}

void BotDispatcher::OnMainTankAppeared() {
    if (GameData::isBotsEnabled && !Realtime().OfflineMode()) Run(WatchMaster());
    if (!IsInCharge()) return;
    StartEpicenters();
    if (Localizer::Loaded()) AfterLocalizationLoaded();
}

void BotDispatcher::AfterLocalizationLoaded() {
    tutorialBotNames.reset();  // created when they are needed, in the language of that moment
    // Both do nothing unless this device is the master.
    CheckIfBotsRequired();
    BotEnterRoutine();
}

// On the same event, vehicles give their bots new brains. A master who has created the room begins in OnMainTankAppeared instead.
void BotDispatcher::OnIamMaster(bool hasMadeRoom) {
    if (hasMadeRoom) return;
    StartEpicenters();
    if (BattleController::MyVehicle()) CheckIfBotsRequired();  // before the player appears, not all bots are known here
    BotEnterRoutine();
    Run(RespawnDeadBots());
}

// ---- The lists

bool BotDispatcher::IsPlayerBot(int playerId) {
    return Instance && Instance->botDict.contains(playerId);
}

void BotDispatcher::RegisterBotAI(const Ref<BotAI>& botAI) {
    if (!botAI) return DT::LogError("Trying to register NULL BotAI!");
    if (!botDict.emplace(botAI->VehicleData()->playerId, botAI).second) DT::LogError("Trying to register existing BotAI!");
}

void BotDispatcher::BotSubscribes(const Ref<BotAI>& botAI) {
    Dispatcher::Subscribe(EventId::TankTakesDamage, botAI, &BotAI::OnBotBehaviourTakesDamage);
    Dispatcher::Subscribe(EventId::TankKilled, botAI, &BotAI::OnBotBehaviourVehicleKilled);
    // When something leaves the battle, bots are notified last, after the handlers that keep lists of it.
    Dispatcher::Subscribe(EventId::TankLeftTheGame, botAI, &BotAI::OnBotBehaviourVehicleLeft, Dispatcher::LATE_PRIORITY);
    Dispatcher::Subscribe(EventId::BonusDestroyed, botAI, &BotAI::OnBotBehaviourBonusDestroyed, Dispatcher::LATE_PRIORITY);
}

void BotDispatcher::BotUnsubscribes(const Ref<BotAI>& botAI) {
    Dispatcher::Unsubscribe(EventId::TankTakesDamage, botAI, &BotAI::OnBotBehaviourTakesDamage);
    Dispatcher::Unsubscribe(EventId::TankKilled, botAI, &BotAI::OnBotBehaviourVehicleKilled);
    Dispatcher::Unsubscribe(EventId::TankLeftTheGame, botAI, &BotAI::OnBotBehaviourVehicleLeft);
    Dispatcher::Unsubscribe(EventId::BonusDestroyed, botAI, &BotAI::OnBotBehaviourBonusDestroyed);
}

void BotDispatcher::OnNewVehConnected(int playerId) {
    const auto vehicle = BattleController::Vehicle(playerId);
    if (!vehicle) return;
    if (vehicle->IsBot()) {
        teamBots.at(vehicle->data->teamId).push_back(vehicle);
        allBots[playerId] = vehicle;
    }
    if (IsInCharge() && !vehicle->IsMine()) CheckIfBotsRequired(/*waitBeforeBotCreating=*/true);
}

void BotDispatcher::OnVehLeftTheGame(int playerId) {
    if (allBots.contains(playerId)) UnregisterBot(playerId);
    if (!IsInCharge()) return;
    RefreshBotCounter();
    CheckIfBotsRequired(/*waitBeforeBotCreating=*/true);
}

void BotDispatcher::UnregisterBot(int botId) {
    for (auto& team : teamBots) std::erase(team, allBots[botId]);
    allBots.erase(botId);
    botDict.erase(botId);
    for (const auto& [id, botAI] : botDict)
        if (botAI) botAI->CurrentBehaviour->BroAttackers.erase(botId);
}

// ---- Respawning

// The battle tutorial respawns its bots by itself.
void BotDispatcher::OnBotKilled(const Kill& kill) {
    if (!ProfileInfo::IsBattleTutorial() && botDict.contains(kill.victimId)) Run(RespawnAfterWait(kill.victimId));
}

void BotDispatcher::RespawnIfDead(const Ref<VehicleController>& bot) const {
    if (!bot || !bot->IsMine() || bot->IsAvailable()) return;
    // If it came before a newcomer did, it may be too strong. Another bot takes its place.
    if (bot->VehicleGroup() > GroupOfNewBots()) return BattleController::RemoveBot(bot);
    bot->MakeRespawn(/*restoreLife=*/true);
    if (const auto brain = BotAI::Of(bot)) brain->BeginAnew();
}

Routine BotDispatcher::RespawnAfterWait(int botId) {
    co_await Seconds(GameData::respawnTime);
    RespawnIfDead(BattleController::Vehicle(botId));
}

// The old master was waiting to respawn them, and is gone.
Routine BotDispatcher::RespawnDeadBots() {
    co_await NextFrame;  // by then all bots have their new brains
    std::vector<Ref<VehicleController>> dead;
    for (const auto& [id, bot] : allBots)
        if (bot && !bot->IsAvailable()) dead.push_back(bot);
    for (const auto& bot : dead) {
        RespawnIfDead(bot);
        co_await NextPhysicsStep;  // one in each step
    }
}

// ---- The centre of each side

namespace {
struct Mean {
    Vec3 sum;
    int count = 0;

    void Add(Vec3 point) {
        sum += point;
        ++count;
    }
};

Mean SpawnPointsOf(size_t team) {
    Mean mean;
    if (const auto& points = SpawnPoints::instance; points && team < points->Points.size())
        for (const auto& point : points->Points[team]) mean.Add(point->Position());
    return mean;
}

// A side with nobody in play keeps its last centre. If it never had one, that of its spawn points is used.
void MoveEpicenter(std::optional<Vec3>& epicenter, Mean side, size_t team) {
    constexpr float above = 10;  // metres
    if (side.count == 0 && !epicenter) side = SpawnPointsOf(team);
    if (side.count == 0) return;
    epicenter = side.sum / float(side.count);
    if (const auto ground = Physics::Ray(*epicenter + Vec3::Up * above, -Vec3::Up, INFINITY, BattleController::TerrainLayerMask()))
        epicenter->y = ground.point.y;
}
}

void BotDispatcher::StartEpicenters() {
    if (GameData::IsTeamMode() && !updatingEpicenters.Running()) updatingEpicenters = Run(UpdatingEpicenters());
}

Routine BotDispatcher::UpdatingEpicenters() {
    constexpr float interval = 5;  // seconds
    for (; BattleController::MyVehicle(); co_await Seconds(interval)) {
        const auto me = BattleController::MyVehicle();
        const size_t myTeam = me->data->teamId == 0 ? 0 : 1;
        Mean friends, enemies;
        if (BattleController::allVehicles.size() == 1) {  // nobody else has come yet, or all have left
            friends = SpawnPointsOf(myTeam);
            enemies = SpawnPointsOf(1 - myTeam);
        } else {
            for (const auto& [id, vehicle] : BattleController::allVehicles)
                if (vehicle && vehicle->IsAvailable())
                    (vehicle == me || vehicle->IsMainsFriend() ? friends : enemies).Add(vehicle->object.Position());
        }
        MoveEpicenter(friendsEpicenter, friends, myTeam);
        MoveEpicenter(enemiesEpicenter, enemies, 1 - myTeam);
    }
}
