#include "game/battle/connection/PlayerDisconnectInfo.h"

#include "game/foundation/events/NetSerializersRegistration.h"

static const NetSerializersRegistration<Disconnect::PlayerDisconnectInfo> registration(68);  // the type's code on the wire

Bytes Disconnect::PlayerDisconnectInfo::Serialize(const PlayerDisconnectInfo& info) {
    Bytes bytes;
    ByteWriter to(bytes);
    to.Int32BigEndian(info.InnerId);
    to.FloatBigEndian(info.ReconnectTill);
    to.Int32BigEndian(info.TeamId);
    return bytes;
}

std::optional<Disconnect::PlayerDisconnectInfo> Disconnect::PlayerDisconnectInfo::Deserialize(ByteView bytes) {
    ByteReader from(bytes);
    PlayerDisconnectInfo info;
    info.InnerId = from.Int32BigEndian();
    info.ReconnectTill = from.FloatBigEndian();
    info.TeamId = from.Int32BigEndian();
    return info;
}
