#include "game/social/chat/Message.h"

#include "game/foundation/options/JsonPrefs.h"

// A message's object is at the same time its sender's.
Tanks::Models::Message::Message(const JsonPrefs& prefs) : sender(Player::Create(prefs)) {
    prefs.Read("messageId", id);
    prefs.Read("message", content);
    prefs.Read("createTime", createTime);
    prefs.Read("isModerator", isModerator);
}
