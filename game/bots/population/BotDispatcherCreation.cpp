// How the master creates a bot. A single event describes it, which the room keeps for players who join later.

#include "engine/math/Maths.h"
#include "game/battle/connection/GameDataBots.h"
#include "game/battle/connection/MatchMaker.h"
#include "game/battle/connection/RoomProperties.h"
#include "game/battle/course/BattleController.h"
#include "game/battle/course/SpawnPoints.h"
#include "game/battle/course/TankDataOf.h"
#include "game/battle/report/BattleServer.h"
#include "game/bots/population/BotDispatcher.h"
#include "game/foundation/tools/CollectionExtensions.h"
#include "game/foundation/tools/DT.h"
#include "game/link/catalogue/DecalData.h"
#include "game/link/catalogue/GameDataCatalogues.h"
#include "game/link/catalogue/PatternData.h"
#include "game/link/profile/GameDataModes.h"
#include "game/link/profile/ProfileOperations.h"
#include "game/link/profile/UserVehicle.h"
#include "game/link/requests/HttpManager.h"
#include "game/options/Edition.h"
#include "game/options/Game.h"
#include "game/options/GameData.h"
#include "game/options/GameDataEditions.h"
#include "game/vehicles/base/VehicleController.h"

using namespace CollectionExtensions;

namespace {
constexpr auto spawnEvent = uint8_t(BattleController::BattleEvent::BotSpawn);

bool IsFestive(const PatternData& pattern) {
    return pattern.IsForHalloween();
}
bool IsFestive(const DecalData& decal) {
    return decal.IsForVictoryDay();
}

// Returns 0, for none, or a look that this device's player may not use, because it is only for VIPs. So a VIP's bots have none.
template <class Catalogue>
int GiveBodykitIdForBot(bool randomEquipment, const Catalogue& catalogue) {
    if (!randomEquipment) return 0;
    std::vector<int> candidates{0};
    for (const auto& [id, look] : catalogue)
        if (!look->VipCondition() && !look->isHidden && !IsFestive(*look)) candidates.push_back(id);
    return GetRandomItem(candidates);
}

// On the room server's clock. Random, so that bots that joined together don't leave together.
double KickTime() {
    constexpr double forEver = 100000;
    return Realtime().Time() + (ProfileInfo::IsBattleTutorial() ? forEver : GameData::botLifetime * MiscTools::RandomBetween(0.9f, 1.f));
}
}

Task<int> BotDispatcher::CreateBotForCurrentProject() {
    if (Edition::Current().battle.bots == HasBots::Never) co_return 0;
    if (ProfileInfo::IsBattleTutorial()) co_return co_await CreateBot(BotBehaviours::Tutorial, /*randomEquipment=*/false);
    const auto me = BattleController::MyVehicle();  // while the master is a newcomer, bots have no camouflage or decal
    co_return co_await CreateBot(SelectRandomBotType(), /*randomEquipment=*/!me || !me->data->newbie);
}

Task<int> BotDispatcher::CreateBot(BotBehaviours behaviour, bool randomEquipment) try {
    // 1. What it is.
    const auto model = ChooseVehicle();
    const ViewId view = Realtime().AllocateSceneViewId();
    if (view == 0) throw std::runtime_error("only the master of a room gets an id for one");
    const TankData data = MakeTankData(*model, view + DEFAULT_BOT_ID, behaviour, randomEquipment);

    // 2. Where it appears.
    if (data.teamId < 0) throw std::runtime_error("there is no team for it");
    const Pose pose = SpawnPoints::instance->GetRandomPoint(data.teamId)->World();

    // 3. Every device creates it.
    const NetValue::Array bot = {model->TemplateNameBot(), data, int(behaviour), KickTime(), model->id, pose.position, pose.rotation};
    const NetValue::Table content{{"botPhotonId", view}, {"data", bot}};
    if (Realtime().OfflineMode())
        Realtime().DeliverEvent(spawnEvent, content, /*sender=*/0);
    else
        Realtime().RaiseEvent(spawnEvent, content, {.receivers = Receivers::All, .caching = Caching::AddForRoom});
    co_return data.playerId;
} catch (const std::exception& error) {
    DT::LogError("A bot can't be made: {0}", error.what());
    co_return 0;
}

BotBehaviours BotDispatcher::SelectRandomBotType() {
    std::vector<int> weights;
    std::vector<BotBehaviours> kinds;
    for (const auto& [kind, weight] : Matchmaking::MatchMaker::botTypePriorities) {
        kinds.push_back(kind);
        weights.push_back(weight);
    }
    return MiscTools::GetRandomFromSeveral<BotBehaviours>(weights, kinds).front();
}

// The room's level, or the nearest group below it that has vehicles. Beginners' rooms, the "sandbox", count as level 1, and so does every
// room while a newcomer fights there.
int BotDispatcher::GroupOfNewBots() const {
    if (vehicleInfos.empty()) throw std::runtime_error("the catalogue has no vehicle for it");
    const int level = RoomProperties::Here().Level();
    const bool isForBeginners = level <= 0 || level == Matchmaking::MatchMaker::SANDBOX_MATCHMAKING_GROUP ||
                                std::ranges::any_of(BattleController::vehicleData, [](const auto& one) { return one.second->newbie; });
    const auto above = vehicleInfos.upper_bound(isForBeginners ? 1 : level);
    return (above == vehicleInfos.begin() ? above : std::prev(above))->first;
}

Shared<VehicleInfo> BotDispatcher::ChooseVehicle() const {
    if (ProfileInfo::IsBattleTutorial()) return GameData::vehicleInfos.at(GameData::TUTORIAL_BOT_VEHICLE_ID);
    return GetRandomItem(vehicleInfos.at(GroupOfNewBots()));
}

TankData BotDispatcher::MakeTankData(const VehicleInfo& model, int playerId, BotBehaviours behaviour, bool randomEquipment) {
    const UserVehicle vehicle(model.id);
    VehicleInfo::Parameters parameters = model.baseParams;
    for (ModuleType module : {ModuleType::Cannon, ModuleType::Tracks, ModuleType::Reloader, ModuleType::Engine, ModuleType::Armor})
        GiveModuleForBot(vehicle, parameters, module, behaviour);

    TankData data = TankDataOf(parameters);
    data.playerId = playerId;
    data.profileId = -playerId;  // below 0, because it isn't a player's
    data.playerLevel = GetAveragePlayerLevel();
    data.patternId = GiveBodykitIdForBot(randomEquipment, GameData::patternInfos);
    data.decalId = GiveBodykitIdForBot(randomEquipment, GameData::decalInfos);
    data.teamId = Matchmaking::MatchMaker::GetTeamForNewPlayer(data);
    data.hideMyFlag = GameData::IsTeamMode();  // in teams bots show no flag
    const BotName name = ChooseName();
    data.playerName = name.Name;
    data.country = name.Country;
    return data;
}

// The fiercer its character, the better its modules.
void BotDispatcher::GiveModuleForBot(const UserVehicle& vehicle, VehicleInfo::Parameters& parameters, ModuleType module,
                                     BotBehaviours behaviour) {
    if (ProfileInfo::IsBattleTutorial()) return;
    const int percent = behaviour == BotBehaviours::Agressor  ? MiscTools::RandomBetween(60, 99)
                        : behaviour == BotBehaviours::Fighter ? MiscTools::RandomBetween(40, 59)
                                                              : 0;
    const int maxLevel = GetValueOrDefault(vehicle.Info()->moduleUpgradesMaxLevel, module);
    vehicle.ApplyModule(parameters, module, percent * maxLevel / 100);
}

int BotDispatcher::GetAveragePlayerLevel() {
    double sum = 0, players = 0;
    for (const auto& [id, data] : BattleController::vehicleData)
        if (!IsBotId(id)) {
            sum += data->playerLevel;
            ++players;
        }
    return players > 0 ? RoundToInt(sum / players) : 1;
}

BotName BotDispatcher::ChooseName() {
    if (!ProfileInfo::IsBattleTutorial())
        if (const auto name = Http::BattleServer::Instance()->botNames.GetName(/*uniqueForBattle=*/true)) return *name;
    if (!tutorialBotNames) tutorialBotNames = BotNames::GetDummyNames();
    return tutorialBotNames->GetName(/*uniqueForBattle=*/true).value_or(BotName{"Bot", BotNames::noCountry});
}
