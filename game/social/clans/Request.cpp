#include "game/social/clans/Request.h"

#include "game/foundation/options/JsonPrefs.h"

Tanks::Models::Request::Request(const JsonPrefs& prefs)
    : id(prefs.ValueInt("requestId")), createTime(prefs.ValueLong("createTime")), applicant(Player::Create(prefs)) {}
