#pragma once

#include <map>
#include <string>

#include "engine/net/RealtimeClient.h"
#include "engine/objects/Component.h"

enum class MapId;

// While the map page is open, finds the room that the player would join on each map and shows how many players are in it.
class RoomInfoManager : public Component, public RealtimeListener {
public:
    static constexpr float MAP_SELECT_TIMEOUT = 40;  // seconds after which the page closes, so that nobody idles in the lobby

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

    std::map<MapId, int> roomPlayers;
    bool isReceivedRoomListUpdate = false;  // since the connection was opened
};
