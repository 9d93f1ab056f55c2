#include "game/social/chat/Chat.h"

#include "game/link/requests/JsonPrefs.h"

Tanks::Models::Chat::Chat(const JsonPrefs& prefs) : Ban(prefs.ValueLong("ban")) {
    const std::pair<ChatRoom, const char*> keys[] = {{ChatRoom::Unspecified, "unspecified"},
                                                     {ChatRoom::Country, "country"},
                                                     {ChatRoom::Region, "region"},
                                                     {ChatRoom::City, "city"},
                                                     {ChatRoom::Clan, "clan"}};
    for (auto& [type, key] : keys)
        if (const Json* room = prefs.ValueObjectDict(std::string("messages/") + key, nullptr)) Rooms[type] = Room(JsonPrefs(*room));
}
