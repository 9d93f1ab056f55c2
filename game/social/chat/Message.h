/*
 * Holds one chat message with its sender, filled from JSON or left with zero and empty defaults.
 */
#pragma once

#include <string>

#include "game/link/networks/Player.h"

namespace Tanks::Models {
struct Message {
    Message() = default;
    explicit Message(const JsonPrefs& prefs);

    Player sender;
    int id = 0;
    std::string content;
    long long createTime = 0;  // Unix seconds; spare: nothing reads it
    bool isModerator = false;
};
}
