#include "game/battle/connection/RoomCountryInfo.h"

#include "game/foundation/events/EventInfo.h"
#include "game/foundation/events/NetSerializersRegistration.h"
#include "game/foundation/tools/Format.h"

static const NetSerializersRegistration<Matchmaking::RoomCountryInfo> registration(82);  // the type's code on the wire

namespace {
constexpr size_t longestName = 2, length = 4 + 4 + longestName;  // the players, the name's length, the name
}

std::string Matchmaking::RoomCountryInfo::ToString() const {
    return Format("RoomCountryInfo (country='{0}', players={1})", countryName, players);
}

// The result always has the same length. A longer name doesn't fit, so its country shares the team of all others.
Bytes Matchmaking::RoomCountryInfo::Serialize(const RoomCountryInfo& info) {
    Bytes bytes;
    ByteWriter to(bytes);
    to.Int32BigEndian(info.players);
    EventInfo::SerializeString(to, info.countryName.size() <= longestName ? info.countryName : "**");
    bytes.resize(length);
    return bytes;
}

std::optional<Matchmaking::RoomCountryInfo> Matchmaking::RoomCountryInfo::Deserialize(ByteView bytes) {
    ByteReader from(bytes);
    RoomCountryInfo info;
    info.players = from.Int32BigEndian();
    info.countryName = EventInfo::DeserializeString(from);
    return info;
}
