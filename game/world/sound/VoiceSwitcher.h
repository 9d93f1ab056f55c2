#pragma once

#include "engine/objects/Coroutine.h"

// Stand-in: loads the recorded voice of the player's language. There are no recordings yet, so no language has one.
class VoiceSwitcher {
public:
    static Task<bool> AvailabilityChecking() { co_return false; }
};
