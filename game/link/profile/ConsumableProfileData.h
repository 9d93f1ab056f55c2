#pragma once

#include "game/foundation/tools/Json.h"

// A consumable that the player owns.
struct ConsumableProfileData {
    ConsumableProfileData() = default;
    explicit ConsumableProfileData(const Json& dict);

    int id = 0;
    int count = 0;
    int deathTime = 0;  // when it expires, in seconds since 1971, like GameData::CurrentTimeStamp; 0: never
};
