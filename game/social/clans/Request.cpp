#include "game/social/clans/Request.h"

#include "game/options/JsonPrefs.h"

// What tells of the applicant stands in the same JSON object, beside the request's own keys.
Tanks::Models::Request::Request(const JsonPrefs& prefs)
    : id(prefs.ValueInt("requestId")), createTime(prefs.ValueLong("createTime")), applicant(Player::Create(prefs)) {}
