#pragma once

#include <optional>
#include <string>

#include "engine/net/Bytes.h"

namespace Matchmaking {
// One team of a room: the country that it is kept for, and its size.
struct RoomCountryInfo {
    std::string countryName;  // two letters; "**": all countries without a team of their own; empty: not settled yet
    int players = 0;

    bool IsShared() const { return countryName.empty(); }  // open to any country until its first player comes
    std::string ToString() const;

    static Bytes Serialize(const RoomCountryInfo& info);
    static std::optional<RoomCountryInfo> Deserialize(ByteView bytes);  // optional only for NetValue: missing bytes throw BadBytes
};
}
