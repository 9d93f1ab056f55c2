#pragma once

#include "game/link/requests/JsonPrefs.h"

// The game server's answer when the country's chat room has these messages. Each comes from a different player, whose id is 9000 more
// than the message's.
inline Json ChatAnswer(int firstId, int lastId, const std::string& text = "Hello") {
    Json room = {{"name", "Germany"}, {"code", "DE"}, {"messages", Json::array()}};
    for (int id = firstId; id <= lastId; ++id)
        room["messages"].push_back({{"messageId", id}, {"id", 9000 + id}, {"nickName", "Player " + std::to_string(id)}, {"message", text}});
    return {{"messages", {{"country", room}}}};
}
