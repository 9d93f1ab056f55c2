#pragma once

#include <optional>

#include "engine/net/Bytes.h"

// What a bonus on the map is worth, and where it came from.
struct BonusInfo {
    int amount = 0;
    int pointIndex = 0;         // the number of its point on the map; meaningless for a bonus that a vehicle dropped
    double appearanceTime = 0;  // on the room server's clock
    int ownerId = 0;            // the player whose vehicle dropped it

    static Bytes Serialize(const BonusInfo& info);
    static std::optional<BonusInfo> Deserialize(ByteView bytes);  // optional only for NetValue: missing bytes throw BadBytes
};
