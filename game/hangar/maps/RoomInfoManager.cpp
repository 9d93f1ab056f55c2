#include "game/hangar/maps/RoomInfoManager.h"

// The page of maps doesn't look for rooms yet, so the battle always chooses one by itself.
std::string RoomInfoManager::SelectRoomOrDefault(MapId) {
    return {};
}
