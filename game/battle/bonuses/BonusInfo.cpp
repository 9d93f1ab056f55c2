#include "game/battle/bonuses/BonusInfo.h"

#include "game/foundation/events/NetSerializersRegistration.h"

static const NetSerializersRegistration<BonusInfo> registration(66);  // the type's code on the wire

Bytes BonusInfo::Serialize(const BonusInfo& info) {
    Bytes bytes;
    ByteWriter to(bytes);
    to.Int32BigEndian(info.amount);
    to.Double(info.appearanceTime);
    to.Int32BigEndian(info.ownerId);
    if (info.pointIndex > 0) to.Int32BigEndian(info.pointIndex);
    return bytes;
}

std::optional<BonusInfo> BonusInfo::Deserialize(ByteView bytes) {
    ByteReader from(bytes);
    BonusInfo info;
    info.amount = from.Int32BigEndian();
    info.appearanceTime = from.Double();
    info.ownerId = from.Int32BigEndian();
    if (!from.AtEnd()) info.pointIndex = from.Int32BigEndian();
    return info;
}
