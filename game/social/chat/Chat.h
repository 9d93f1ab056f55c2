#pragma once

#include <map>

#include "game/social/chat/Room.h"

namespace Tanks::Models {
// The game server's answer about the chat: what is new in each room.
struct Chat {
    Chat() = default;
    explicit Chat(const JsonPrefs& prefs);
    Chat(ChatRoom type, Room room, long long ban = 0) : Ban(ban) { Rooms[type] = std::move(room); }

    std::map<ChatRoom, Room> Rooms;
    long long Ban = 0;  // Unix second at which the player may write again
};
}
