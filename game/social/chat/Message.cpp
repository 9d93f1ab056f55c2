#include "game/social/chat/Message.h"

#include "game/link/requests/JsonPrefs.h"

// The sender's keys are in the same JSON object as the message's own.
Tanks::Models::Message::Message(const JsonPrefs& prefs) : sender(Player::Create(prefs)) {
    prefs.Read("messageId", id);
    prefs.Read("message", content);
    prefs.Read("createTime", createTime);
    prefs.Read("isModerator", isModerator);
}
