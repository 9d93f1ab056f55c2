#include "game/battle/course/TankData.h"

#include "game/battle/course/PeerText.h"

namespace {
void WriteText(ByteWriter& to, const std::string& text) {
    to.Int32BigEndian(static_cast<int>(text.size()));
    to.Raw({reinterpret_cast<const uint8_t*>(text.data()), text.size()});
}

std::string ReadText(ByteReader& from) {
    const int length = from.Int32BigEndian();
    if (length <= 0) return {};
    const ByteView text = from.Take(static_cast<size_t>(length));
    return PeerText({reinterpret_cast<const char*>(text.data()), text.size()});
}
}

// The order of the fields on the wire, which all versions of the game share.
Bytes TankData::Serialize(const TankData& data) {
    Bytes bytes;
    ByteWriter to(bytes);
    to.Int32BigEndian(data.playerId);
    to.Int32BigEndian(data.playerLevel);
    WriteText(to, data.playerName);
    WriteText(to, data.country);
    to.Int32BigEndian(data.maxArmor);
    to.Int32BigEndian(data.armor);
    to.Int32BigEndian(data.attack);
    to.Int32BigEndian(data.rocketAttack);
    to.FloatBigEndian(data.speed);
    to.FloatBigEndian(data.rof);
    to.FloatBigEndian(data.ircmRof);
    to.Int32BigEndian(data.newbie);
    to.Int32BigEndian(static_cast<int>(data.socialPlatform));
    WriteText(to, data.socialUID);
    to.Int32BigEndian(data.patternId);
    to.Int32BigEndian(data.teamId);
    to.Int32BigEndian(data.decalId);
    to.Int32BigEndian(data.hideMyFlag);
    to.Int32BigEndian(data.profileId);
    to.Int32BigEndian(data.vip);
    WriteText(to, data.clanName);
    to.Int32BigEndian(data.regeneration);
    to.Int32BigEndian(data.shield);
    to.FloatBigEndian(data.takenDamageRatio);
    return bytes;
}

std::optional<TankData> TankData::Deserialize(ByteView bytes) {
    ByteReader from(bytes);
    TankData data;
    data.playerId = from.Int32BigEndian();
    data.playerLevel = from.Int32BigEndian();
    data.playerName = ReadText(from);
    data.country = ReadText(from);
    data.maxArmor = from.Int32BigEndian();
    data.armor = from.Int32BigEndian();
    data.attack = from.Int32BigEndian();
    data.rocketAttack = from.Int32BigEndian();
    data.speed = from.FloatBigEndian();
    data.rof = from.FloatBigEndian();
    data.ircmRof = from.FloatBigEndian();
    data.newbie = from.Int32BigEndian() == 1;
    data.socialPlatform = static_cast<SocialPlatform>(from.Int32BigEndian());
    data.socialUID = ReadText(from);
    data.patternId = from.Int32BigEndian();
    data.teamId = from.Int32BigEndian();
    data.decalId = from.Int32BigEndian();
    data.hideMyFlag = from.Int32BigEndian() == 1;
    data.profileId = from.Int32BigEndian();
    data.vip = from.Int32BigEndian() == 1;
    data.clanName = ReadText(from);
    data.regeneration = from.Int32BigEndian();
    data.shield = from.Int32BigEndian();
    data.takenDamageRatio = from.FloatBigEndian();
    return data;
}
