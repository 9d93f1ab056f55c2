/*
 * Reads a room's name and code from JSON, then its messages and join requests in their listed
 * order.
 */
#include "game/social/chat/Room.h"

#include "game/link/requests/JsonPrefs.h"

Tanks::Models::Room::Room(const JsonPrefs& prefs) : Name(prefs.ValueString("name")), Code(prefs.ValueString("code")) {
    for (const Json& one : prefs.ValueObjectList("messages")) Messages.emplace_back(JsonPrefs(one));
    for (const Json& one : prefs.ValueObjectList("requests")) Requests.emplace_back(JsonPrefs(one));
}
