#pragma once

#include <map>
#include <string>

#include "engine/net/RealtimeClient.h"
#include "engine/objects/Component.h"
#include "game/options/GameDataModes.h"

enum class MapId;

// While the map page is open, finds the room that the player would join on each map and shows how many players are in it. The battle scene
// then joins exactly that room.
class RoomInfoManager : public Component, public RealtimeListener {
public:
    static constexpr float MAP_SELECT_TIMEOUT = 40;  // seconds after which the page closes, so that nobody idles in the lobby

    static std::string SelectRoomOrDefault(MapId map);  // in the current mode; empty if the page has found none

    void WhenWoken() override;
    void WhenDestroyed() override;

    void RoomListUpdated() override;
    void Disconnected() override { isReceivedRoomListUpdate = false; }

private:
    void OnPageChange(const std::string& previousPage, const std::string& page);
    void Connect();
    void OnTimeOut();
    void Refresh();
    void FillRooms();

    static std::map<GameDataModes::GameMode, std::map<MapId, std::string>> RoomsShowedInHangar;
    std::map<MapId, int> roomPlayers;
    bool isReceivedRoomListUpdate = false;  // since the connection was opened
};
