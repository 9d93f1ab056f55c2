#pragma once

#include <optional>

#include "engine/net/Bytes.h"

// What a bonus on the map is worth, and where it came from.
struct BonusInfo {
    int amount = 0;
    int pointIndex = 0;         // number of the map's point where it lies; means nothing for one that a vehicle dropped
    double appearanceTime = 0;  // on the room server's clock
    int ownerId = 0;            // the player whose vehicle dropped it

    static Bytes Serialize(const BonusInfo& info);
    // Throws BadBytes where bytes are missing. It never gives none, but NetValue asks for such a reader.
    static std::optional<BonusInfo> Deserialize(ByteView bytes);
};
