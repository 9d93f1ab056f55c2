#pragma once

#include <string>
#include <vector>

#include "game/social/chat/ChatRoom.h"
#include "game/social/chat/Message.h"
#include "game/social/clans/Request.h"

namespace Tanks::Models {
// The messages of one chat room, and the requests to join the clan.
struct Room {
    Room() = default;
    explicit Room(const JsonPrefs& prefs);  // the type isn't among the room's keys, so the caller sets it
    Room(std::string name, std::string code, ChatRoom type) : Name(std::move(name)), Code(std::move(code)), type(type) {}

    std::string Name;
    std::string Code;  // selects a country's flag; the codes of other rooms aren't used
    std::vector<Message> Messages;
    std::vector<Request> Requests;
    ChatRoom type = ChatRoom::Unspecified;
};
}
