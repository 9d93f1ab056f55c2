#include "game/social/Request.h"

#include "game/foundation/JsonPrefs.h"

Tanks::Models::Request::Request(const JsonPrefs& prefs)
    : id(prefs.ValueInt("requestId")), createTime(prefs.ValueLong("createTime")), applicant(Player::Create(prefs)) {}
