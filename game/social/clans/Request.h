#pragma once

#include "game/link/networks/Player.h"

namespace Tanks::Models {
// A request to join the player's clan.
struct Request {
    Request() = default;
    explicit Request(const JsonPrefs& prefs);

    int id = 0;
    long long createTime = 0;  // Unix seconds; spare: nothing reads it
    Player applicant;

    bool operator==(const Request& other) const { return id == other.id; }
};
}
