#include "game/social/clans/Request.h"

#include "game/link/requests/JsonPrefs.h"

// The applicant's keys are in the same JSON object as the request's own.
Tanks::Models::Request::Request(const JsonPrefs& prefs)
    : id(prefs.ValueInt("requestId")), createTime(prefs.ValueLong("createTime")), applicant(Player::Create(prefs)) {}
