#pragma once

#include <optional>

#include "engine/net/Bytes.h"

namespace Disconnect {
// A place in the room that is kept for a player who lost the connection.
struct PlayerDisconnectInfo {
    int InnerId = 0;          // the player's profile id, not their number in the room
    float ReconnectTill = 0;  // on the room server's clock
    int TeamId = 0;

    static Bytes Serialize(const PlayerDisconnectInfo& info);
    static std::optional<PlayerDisconnectInfo> Deserialize(ByteView bytes);  // optional only for NetValue: missing bytes throw BadBytes
};
}
