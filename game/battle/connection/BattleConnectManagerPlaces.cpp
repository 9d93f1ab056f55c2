#include <algorithm>

#include "game/battle/connection/BattleConnectManager.h"
#include "game/battle/connection/RoomProperties.h"
#include "game/battle/course/BattleController.h"
#include "game/battle/course/GameDataBattle.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/peers/Peer.h"

// The master keeps the places of players who lost the connection, and publishes their number in the lobby.
using Disconnect::BattleConnectManager;
using Disconnect::PlayerDisconnectInfo;

using BusyList = std::vector<PlayerDisconnectInfo>;

void BattleConnectManager::KeepPlaces(BusyList list) {
    FillDisconnectDictionary(list);
    const int count = int(list.size());
    Realtime().SetRoomProperties(
        {{RoomKey::busyList, list.empty() ? NetValue() : NetValue(std::move(list))}, {RoomKey::reservedPlaces, count}});
}

void BattleConnectManager::FillDisconnectDictionary(const BusyList& list) {
    disconnectDictionary.clear();
    for (const PlayerDisconnectInfo& info : list) disconnectDictionary[info.InnerId] = info;
}

const PlayerDisconnectInfo* BattleConnectManager::GetDisconnectInfoForPlayer(int profileId) const {
    const auto found = disconnectDictionary.find(profileId);
    return found == disconnectDictionary.end() ? nullptr : &found->second;
}

// For players who come back and find the room gone: they recreate it, with places for everybody who was in it.
std::vector<PlayerDisconnectInfo> BattleConnectManager::PlacesOfOthers() const {
    auto places = others;
    for (PlayerDisconnectInfo& place : places) place.ReconnectTill = float(Realtime().Time()) + GameData::reconnectTimeout;
    return places;
}

// Another player is gone. No place is kept for players who left on purpose, nor for LastMasterId, a master who did so. A place is kept no
// longer than its player was in the room. Otherwise people who keep joining and leaving would soon have taken all places.
void BattleConnectManager::CatchOthersDisconnect(const TankData& data) {
    if (!IsMasterClient() || data.playerId == LastMasterId) return;
    if (normalDisconnect.erase(data.playerId)) return;
    BusyList list = RoomProperties::Here().BusyList();
    const double kept = std::min<double>(GameData::reconnectTimeout, Peer::SecondsSinceEntry(data.playerId));
    list.push_back({data.profileId, float(Realtime().Time() + kept), data.teamId});
    if (std::ssize(list) > GameData::maxPlayers) list.erase(std::ranges::min_element(list, {}, &PlayerDisconnectInfo::ReconnectTill));
    KeepPlaces(std::move(list));
}

// A player has entered the battle, so a place that was kept for them is released.
void BattleConnectManager::OnTankConnected(int playerId) {
    const auto data = BattleController::vehicleData.find(playerId);
    if (!IsMasterClient() || !IsEnabled() || data == BattleController::vehicleData.end()) return;
    BusyList list = RoomProperties::Here().BusyList();
    const int profileId = data->second->profileId;
    if (std::erase_if(list, [&](const PlayerDisconnectInfo& kept) { return kept.InnerId == profileId; }) > 0) KeepPlaces(std::move(list));
}

// A new master continues the last one's list as far as it is plausible: it can't have more entries than the room has free places.
void BattleConnectManager::OnImMaster() {
    BusyList list = RoomProperties::Here().BusyList();
    const auto free = std::max<ptrdiff_t>(GameData::maxPlayers - std::ssize(Realtime().CurrentRoom()->players), 0);
    if (std::ssize(list) > free) list.resize(free);
    KeepPlaces(std::move(list));
    Run(CheckBusyList());
}

Routine BattleConnectManager::CheckBusyList() {
    constexpr double firstAfter = 0.5, every = 2;  // seconds
    for (co_await Seconds(firstAfter); IsMasterClient() && Realtime().CurrentRoom(); co_await Seconds(every)) {
        BusyList list = RoomProperties::Here().BusyList();
        const auto isOver = [now = Realtime().Time()](const PlayerDisconnectInfo& kept) { return kept.ReconnectTill < now; };
        if (std::erase_if(list, isOver) == 0) continue;
        KeepPlaces(std::move(list));
        Dispatcher::Send(EventId::RoomBusyListTrimmed);
    }
}
