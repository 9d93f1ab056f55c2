#include "engine/rooms/NetworkView.h"
#include "engine/widgets/Widgets.h"
#include "game/battle/bonuses/BonusDispatcher.h"
#include "game/battle/connection/BattleConnectManager.h"
#include "game/battle/connection/MatchMaker.h"
#include "game/battle/connection/RoomProperties.h"
#include "game/battle/course/BattleController.h"
#include "game/battle/course/GameDataBattle.h"
#include "game/battle/course/InstantiationData.h"
#include "game/battle/course/PlayerIds.h"
#include "game/battle/course/ScoreCounter.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/foundation/events/Refusals.h"
#include "game/foundation/tools/DT.h"
#include "game/foundation/tools/Format.h"
#include "game/link/catalogue/GameDataCatalogues.h"
#include "game/link/catalogue/VehicleInfo.h"
#include "game/options/GameDataEditions.h"
#include "game/peers/Gate.h"
#include "game/peers/Peer.h"
#include "game/sound/MusicBox.h"
#include "game/vehicles/base/PublishedValues.h"
#include "game/vehicles/base/VehicleController.h"
#include "game/world/map/Map.h"

// Every device creates the objects of a battle itself. The call or event that asks for one contains its network id, which says who owns it.
using Disconnect::BattleConnectManager;
namespace MatchMaker = Matchmaking::MatchMaker;

namespace {
int speaker = Peer::room;  // the sender of the event that is being handled; `room` for events from before this player joined

// What this device announced as the master comes back to it, too. By then somebody else may be the master, if this player has switched to
// another application.
bool MaySpeakForRoom(int sender) {
    return sender == Peer::room || sender == Realtime().MasterNumber() || sender == Realtime().LocalPlayerNumber();
}

const NetValue& Content(const NetValue::Table& content, const char* key) {
    static const NetValue none;
    const auto found = content.find(key);
    return found == content.end() ? none : found->second;
}

bool HasTeam(const TankData& data) {
    return data.teamId == 0 || data.teamId == 1;
}

// The bot belongs to the room and isn't part of the scene, its player id follows from its network id, and the catalogue and the
// room have such bots.
bool IsPossibleBot(const InstantiationDataBot& bot, ViewId view, const std::string& templateName) {
    const auto model = GameData::vehicleInfos.find(bot.VehicleId);
    const TankData& data = *bot.VehicleData;
    return view >= ViewIds::step && ViewIds::Owner(view) == 0 && data.playerId == view + PlayerIds::DEFAULT_BOT_ID && HasTeam(data) &&
           model != GameData::vehicleInfos.end() && templateName == model->second->TemplateNameBot() &&
           MatchMaker::IsOfLevel(*model->second, /*above=*/0);  // players may bring stronger ones
}

// Returns whether the room may have another bot. A player who joins late gets all of them at once. Later, they come one by one.
bool TakePlaceForBot() {
    const auto bots = std::ranges::count_if(BattleController::allVehicles, [](const auto& one) { return PlayerIds::IsBotId(one.first); });
    const double most = GameData::maxPlayers;
    return bots < GameData::maxPlayers && Peer::Of(Peer::room).vehicles.Take({.atOnce = most, .perSecond = most / 10});
}
}

void BattleController::EventRaised(uint8_t code, const NetValue& content, CallInfo from) {
    if (code == Dispatcher::DISPATCHER_EVENT_CODE) Gate::Receive(content, from);
    const int sender = speaker = from.sender;
    switch (static_cast<BattleEvent>(code)) {
        case BattleEvent::BotSpawn:
            if (!MaySpeakForRoom(sender)) return Refusals::Log(sender, "Player {0} sent a bot, and isn't the master", sender);
            SpawnBot(content.As<NetValue::Table>());
            break;
        case BattleEvent::BonusSpawn:
            if (!MaySpeakForRoom(sender)) return Refusals::Log(sender, "Player {0} sent a bonus, and isn't the master", sender);
            SpawnBonus(content.As<NetValue::Table>());
            break;
        case BattleEvent::BattleItemSpawn:
            SpawnBattleItem(content, from);
            break;
    }
}

// ---- Vehicles

// Players bring their own vehicle into the battle, nobody else's.
void BattleController::VehicleSpawn(std::string templateName, Vec3 position, Quat rotation, int viewId, TankData data, int superWeaponId,
                                    int vehicleId, CallInfo call) {
    if (ViewIds::Owner(viewId) != call.sender || data.playerId != call.sender)
        return Refusals::Log(call.sender, "Player {0} asked for a vehicle that isn't his own", call.sender);
    if (!HasTeam(data)) return Refusals::Log(call.sender, "Player {0} asked for a vehicle of neither team", call.sender);
    const auto model = GameData::vehicleInfos.find(vehicleId);  // it limits armour and damage
    const bool fitsTemplate = model != GameData::vehicleInfos.end() && model->second->TemplateNameBattle() == templateName;
    if (!fitsTemplate || !m_vehicles.contains(templateName) || !VehicleController::IsPossible(position, rotation))
        return Refusals::Log(call.sender, "Player {0} asked for the vehicle '{1}', or for one at no place", call.sender, templateName);

    if (!MatchMaker::IsOfLevel(*model->second))
        return Refusals::Log(call.sender, "Player {0} asked for a vehicle of group {1} in a battle of level {2}", call.sender,
                             model->second->vehicleGroup, RoomProperties::Here().Level());

    // One vehicle for each player number, even if the first is gone: creating vehicles without end would slow down this device. A player
    // who comes back after a lost connection has a new number.
    if (!Peer::Of(call.sender).vehicles.Take({.atOnce = 1, .perSecond = 0}))
        return Refusals::Log(call.sender, "Player {0} asked for a second vehicle", call.sender);
    const InstantiationDataPlayer record(Shared<TankData>::Make(data), superWeaponId, vehicleId);
    SpawnVehicle(templateName, {position, rotation}, viewId, "Vehicle_" + std::to_string(viewId), record.GetObjectArray());
}

// The values of "data" have the order in which BotDispatcher::CreateBot writes them.
void BattleController::SpawnBot(const NetValue::Table& content) {
    const int viewId = Content(content, "botPhotonId").As<int>();
    const auto& data = Content(content, "data").As<NetValue::Array>();
    const auto behaviour = static_cast<BotBehaviours>(data.at(2).As<int>());
    const InstantiationDataBot record(Shared<TankData>::Make(data.at(1).As<TankData>()), behaviour, /*kickBotAt=*/data.at(3).As<double>(),
                                      /*superWeaponId=*/0, data.at(4).As<int>());
    const std::string& templateName = data.at(0).As<std::string>();
    const Pose pose{data.at(5).As<Vec3>(), data.at(6).As<Quat>()};
    if (!IsPossibleBot(record, viewId, templateName) || !VehicleController::IsPossible(pose.position, pose.rotation))
        return Refusals::Log(Realtime().MasterNumber(), "The master sent a bot that can't be: {0} with the id {1}", templateName, viewId);
    if (!TakePlaceForBot()) return Refusals::Log(Realtime().MasterNumber(), "The master sent more bots than a battle can have");
    // A bot from before this player joined may already have points.
    if (speaker == Peer::room) ScoreCounter::BotWasThere(record.VehicleData->profileId);
    SpawnVehicle(templateName, pose, viewId,
                 Format("{0}_{1}_{2} (bot)", GameData::CurrentVehicleTypeString(), record.VehicleData->playerId, behaviour),
                 record.GetObjectArray());
}

void BattleController::RemoveBot(const Ref<VehicleController>& bot) {
    if (!BattleConnectManager::IsMasterClient()) return DT::LogError("Only master can add/remove bots");
    if (!bot->IsBot()) return DT::LogError("Trying to remove player as a bot! Cancelled.");
    bot->published->SetStartBotProperties({}, {});  // removes all its properties from the room
    // The room first forgets the event that creates this bot. Otherwise a player who joins in between would be the only one to have it, and
    // keep it for ever.
    Realtime().RaiseEvent(uint8_t(BattleEvent::BotSpawn), NetValue::Table{{"botPhotonId", bot->NetView->Id()}},
                          {.caching = Caching::Remove});
    bot->NetView->DestroyForAll();
}

// Its NetworkView is gone, but its vehicle is still here.
bool BattleController::IsLeaving(int playerId) {
    return PlayerIds::IsBotId(playerId) && Vehicle(playerId) && !NetworkView::Find(playerId - PlayerIds::DEFAULT_BOT_ID);
}

Task<> BattleController::SpawnVehicle(std::string templateName, Pose pose, int viewId, std::string name, NetValue::Array data) {
    const auto found = m_vehicles.find(templateName);
    if (found == m_vehicles.end()) {
        DT::LogError("There is no vehicle template '{0}'", templateName);
        co_return;
    }

    // Only a safeguard: all callers have already checked the place themselves.
    if (!VehicleController::IsPossible(pose.position, pose.rotation)) co_return DT::LogWarning("{0} was asked for at no place", name);

    // 1. Create the object, which may already have been removed for everybody.
    const auto made = found->second->Copy(pose);
    const auto view = made->Get<NetworkView>();
    made->name = name;
    view->instantiationData = data;
    view->Id(viewId);  // destroys it in that case
    if (!view) co_return;

    // 2. The vehicle sets itself up and enters the registries.
    const auto vehicle = made->Get<VehicleController>();
    co_await vehicle->OnNetInstantiate(view);
    if (!vehicle || !Alive() || !view->IsMine()) co_return;

    // 3. Bots appear as they do after a respawn. The player's own vehicle is now in the battle.
    if (vehicle->IsBot()) {
        const bool isWreck = vehicle->Armor() == 0;                                      // left behind by a master who has just gone
        vehicle->MakeRespawn(made->Position(), pose.rotation, /*restoreLife=*/isWreck);  // OnNetInstantiate has put it on the ground
    } else if (!myVehicle) {
        SetMainVehicle(vehicle);
        Dispatcher::Send(EventId::MainTankAppeared);
    }
}

void BattleController::SetMainVehicle(const Ref<VehicleController>& vehicle) {
    if (!myVehicle) myVehicle = vehicle;
    Map::MyVehicle = &myVehicle->object;
    myPlayerId = vehicle->data->playerId;
    myPlayerTeamId = vehicle->data->teamId;
    playerInBattle = true;
    Widgets::multiTouch = true;  // a menu of the hangar may have switched it off
    MusicBox::Play();
}

// ---- Other things

// The values of "data" have the order in which BonusDispatcher::Announce writes them.
void BattleController::SpawnBonus(const NetValue::Table& content) {
    const auto& data = Content(content, "data").As<NetValue::Array>();
    const auto& templateName = data.at(0).As<std::string>();
    const Vec3 position = data.at(1).As<Vec3>();
    const auto& info = data.at(3).As<BonusInfo>();
    if (!BonusDispatcher::IsAtItsPlace(templateName, position, info))
        return Refusals::Log(Realtime().MasterNumber(), "The master announced {0} where the map has no place for it", templateName);

    // This device must have seen the destruction of the vehicle that left the bonus, unless it has just joined or announced
    // the bonus itself.
    constexpr double arrival = 3;  // seconds
    const bool needsCause = speaker != Peer::room && speaker != Realtime().LocalPlayerNumber() && Peer::SecondsHere() > arrival;
    if (BonusDispatcher::Instance)
        BonusDispatcher::Instance->BonusSpawn(templateName, position, Content(content, "bonusPhotonId").As<int>(), data.at(2).As<bool>(),
                                              info, needsCause);
}
