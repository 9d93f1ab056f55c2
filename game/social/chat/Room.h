#pragma once

#include <string>
#include <vector>

#include "game/social/chat/ChatRoom.h"
#include "game/social/chat/Message.h"
#include "game/social/clans/Request.h"

namespace Tanks::Models {
// What was said in one room of the chat.
struct Room {
    Room() = default;
    explicit Room(const JsonPrefs& prefs);  // leaves out the type, which stands outside: who reads the answer sets it
    Room(std::string name, std::string code, ChatRoom type) : Name(std::move(name)), Code(std::move(code)), type(type) {}

    std::string Name;
    std::string Code;  // of a country: names its flag
    std::vector<Message> Messages;
    std::vector<Request> Requests;
    ChatRoom type = ChatRoom::Unspecified;
};
}
