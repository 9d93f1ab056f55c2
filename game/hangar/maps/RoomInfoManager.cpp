#include "game/hangar/maps/RoomInfoManager.h"

#include "engine/data/SceneClass.h"
#include "engine/host/Host.h"
#include "game/battle/connection/BattleConnectManager.h"
#include "game/battle/connection/GameDataBots.h"
#include "game/battle/connection/GameManager.h"
#include "game/battle/connection/MatchMaker.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/gui/pages/GUIPager.h"
#include "game/hangar/maps/MapFramesCreator.h"
#include "game/hangar/maps/MapSelector.h"
#include "game/link/catalogue/GameDataCatalogues.h"
#include "game/link/profile/ProfileOperations.h"

SCENE_CLASS(RoomInfoManager, Component)

void RoomInfoManager::WhenWoken() {
    Disconnect::BattleConnectManager::AddNetMessageTarget(&object);  // calls RoomListUpdated and Disconnected
    GUIPager::OnPageChange += {this, &RoomInfoManager::OnPageChange};
    Dispatcher::Subscribe(EventId::GameModeChanged, this, &RoomInfoManager::Refresh);
    // In some editions, the map page stays open while the battle loads.
    Dispatcher::Subscribe(EventId::WentToBattle, this, [this] { CancelCalls(&RoomInfoManager::OnTimeOut); });
    // The vehicle's group decides which rooms are suitable. Vehicles are changed on other pages, so the frames' numbers needn't be updated.
    Dispatcher::Subscribe(EventId::VehicleInstalled, this, &RoomInfoManager::FillRooms);
}

void RoomInfoManager::WhenDestroyed() {
    Disconnect::BattleConnectManager::RemoveNetMessageTarget(&object);
}

void RoomInfoManager::OnPageChange(const std::string& previousPage, const std::string& page) {
    if (page == MapFramesCreator::PAGE) {
        Refresh();
        CallAfter(MAP_SELECT_TIMEOUT, &RoomInfoManager::OnTimeOut);
        Connect();
    } else if (previousPage == MapFramesCreator::PAGE) {
        Realtime().Disconnect();
        CancelCalls(&RoomInfoManager::OnTimeOut);
    }
}

// The battle tutorial may have left the client offline. With the option `offline` there are no rooms to list, and connecting would create
// one.
void RoomInfoManager::Connect() {
    Realtime().OfflineMode(Host::Options().offline);
    Realtime().OfflineMode() ? RoomListUpdated() : GameManager::Instance->ConnectToNet();
}

void RoomInfoManager::OnTimeOut() {
    Realtime().Disconnect();
    GUIPager::SetActivePage("MainMenu");
}

void RoomInfoManager::RoomListUpdated() {
    isReceivedRoomListUpdate = true;
    Refresh();
}

void RoomInfoManager::Refresh() {
    if (GUIPager::ActivePageName() != MapFramesCreator::PAGE) return;
    roomPlayers.clear();
    if (isReceivedRoomListUpdate) FillRooms();

    const int least = GameData::isBotsEnabled ? GameData::minBotCount : 0;  // the bots of a new room
    for (const auto& frame : MapFramesCreator::MapSelectionFrames())
        frame->SetPlayersCount(std::max(least, roomPlayers[frame->MapId]), /*showWaitingIndicator=*/!isReceivedRoomListUpdate);
}

// Finds the rooms that the battle will join. SelectNewRoom also writes the number of players there into `roomPlayers`.
void RoomInfoManager::FillRooms() {
    const auto vehicle = ProfileInfo::InstalledVehicleInfo();
    if (!vehicle) return;
    for (const auto& [map, info] : GameData::availableMapsDic)
        Matchmaking::MatchMaker::RoomsShowedInHangar[GameData::Mode()][map] =
            Matchmaking::MatchMaker::SelectNewRoom(map, /*createIfNeeded=*/false, vehicle->vehicleGroup, /*vehicleCount=*/roomPlayers[map])
                .value_or("");
}
