#pragma once

#include <string>

#include "game/battle/connection/MapId.h"

// The rooms that the page of maps has found.
namespace RoomInfoManager {
std::string SelectRoomOrDefault(MapId map);  // of the current mode; empty when the page has found none
}
