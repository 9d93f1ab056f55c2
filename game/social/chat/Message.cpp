#include "game/social/chat/Message.h"

#include "game/options/JsonPrefs.h"

// What tells of the sender stands in the same JSON object, beside the message's own keys.
Tanks::Models::Message::Message(const JsonPrefs& prefs) : sender(Player::Create(prefs)) {
    prefs.Read("messageId", id);
    prefs.Read("message", content);
    prefs.Read("createTime", createTime);
    prefs.Read("isModerator", isModerator);
}
